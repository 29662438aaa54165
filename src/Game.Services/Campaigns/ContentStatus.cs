using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>The status of a campaign's record. The values match those of an offer's status.</summary>
[JsonConverter(typeof(JsonConverterStringEnum))]
public enum ContentStatus
{
    Unknown = 0,
    Initial = 10,
    Timeout = 100,
    Applied = 200,
    Success = 300,
    Failure = 400,
}
