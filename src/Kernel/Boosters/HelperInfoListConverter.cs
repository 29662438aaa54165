using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Kernel.Boosters;

/// <summary>Reads the boosters of the balance. A damaged list is logged and is empty, as levels play without it.</summary>
sealed class HelperInfoListConverter : JsonConverter<IReadOnlyList<HelperInfo>>
{
    public override void WriteJson(JsonWriter writer, IReadOnlyList<HelperInfo>? value, JsonSerializer serializer) =>
        serializer.Serialize(writer, value);

    public override IReadOnlyList<HelperInfo> ReadJson(
        JsonReader reader,
        Type objectType,
        IReadOnlyList<HelperInfo>? existingValue,
        bool hasExistingValue,
        JsonSerializer serializer
    )
    {
        var token = JToken.Load(reader);
        try
        {
            return token.ToObject<List<HelperInfo>>(serializer) is { } helpers && !helpers.Contains(null!)
                ? helpers
                : throw new JsonSerializationException("The list or one of its entries is null");
        }
        catch (JsonException ex)
        {
            Log.Error($"[Boosters] \"Helpers\" in BalanceConfig.json cannot be read: {ex.Message}");
            return [];
        }
    }
}
