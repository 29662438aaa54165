using Newtonsoft.Json;

namespace Game.Economy.Offers;

[JsonConverter(typeof(JsonConverterStringEnum))]
public enum OfferStatus
{
    Unknown = 0,
    Initial = 10,
    Timeout = 100,
    Applied = 200,
    Success = 300,
    Failure = 400,
}
