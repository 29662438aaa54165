using Newtonsoft.Json;

namespace Core.Items;

/// <summary>How far the player's items have grown back.</summary>
[JsonPolymorph]
public sealed class RechargeableProfile : ProfileRecord
{
    [JsonProperty("Rechargeables"), JsonConverter(typeof(JsonConverterMappedList<RechargeableRecord>))]
    readonly ItemRecords<RechargeableRecord> _rechargeables = [];

    /// <summary>Made when there is none.</summary>
    public RechargeableRecord Get(ItemReference item) => _rechargeables.Fetch(item);
}
