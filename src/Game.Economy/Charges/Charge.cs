using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Economy.Charges;

/// <summary>A grant that the studio's server holds for one player.</summary>
/// <param name="Type">The key of the data's class.</param>
/// <param name="Data"><c>null</c> if its class is unknown or it cannot be read.</param>
[JsonConverter(typeof(JsonConverterCharge))]
public sealed record Charge(string ID, string Type, ChargeData? Data);

[JsonErrorIgnore, JsonObject(MemberSerialization.OptIn)]
public abstract class ChargeData
{
    /// <summary>An item, or the ID of an offer's product.</summary>
    [JsonProperty("itemGuid")]
    public string GUID { get; init; } = "";

    /// <summary>The class of the <see cref="IChargeProcessor"/> that applies it.</summary>
    public abstract Type Type { get; }
}

/// <summary>The charges that were applied and that the server has not retired yet.</summary>
[JsonPolymorph]
public sealed class ChargeProfile : ProfileRecord
{
    [JsonProperty("Charges")]
    readonly List<string> _charges = [];

    public IReadOnlyList<string> Charges => _charges;

    public void Add(string id)
    {
        _charges.Add(id);
        SetDirty();
    }

    public void Remove(string id)
    {
        if (_charges.Remove(id))
            SetDirty();
    }
}

sealed class JsonConverterCharge : JsonConverter<Charge>
{
    public override void WriteJson(JsonWriter writer, Charge? value, JsonSerializer serializer) =>
        serializer.Serialize(
            writer,
            new
            {
                Id = value!.ID,
                value.Type,
                Data = JObject.FromObject(value.Data ?? new object(), serializer),
            }
        );

    public override Charge? ReadJson(
        JsonReader reader,
        Type objectType,
        Charge? existing,
        bool hasExisting,
        JsonSerializer serializer
    )
    {
        if (JToken.Load(reader) is not JObject node)
            return null;
        var charge = new Charge(TextOf(node["Id"]), TextOf(node["Type"]), null);
        var data = node["Data"] as JObject ?? [];
        var keys = new[] { charge.Type, TextOf(data[JsonPolymorph.Member]), ShortNameOf(TextOf(data["$type"])) };
        if (keys.Select(FindClass).FirstOrDefault(found => found != null) is not { } type)
            return charge;
        try
        {
            data.Remove("$type");
            return charge with { Data = (ChargeData?)data.ToObject(type, serializer) };
        }
        catch (Exception ex) when (ex is JsonException or OverflowException)
        {
            Log.Error($"[Charger] Charge {charge.ID} cannot be read: {ex.Reason()}");
            return charge;
        }
    }

    static string TextOf(JToken? token) => (token as JValue)?.Value?.ToString() ?? "";

    static string ShortNameOf(string typeName) => typeName.Split(',')[0].Split('.')[^1];

    static Type? FindClass(string key) =>
        ReflectionUtils
            .GetAllTypesOf<ChargeData>()
            .FirstOrDefault(type =>
                !type.IsAbstract && (JsonPolymorphBuilder.GetTarget(type) == key || type.Name == key)
            );
}
