using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>
/// Converts a list of polymorphic values. Values of unknown classes are skipped. A skipped requirement is logged,
/// because its absence unlocks whatever it guards.
/// </summary>
public class JsonConverterPolymorphicList<T> : JsonConverter, ICollectionConverter
    where T : class
{
    public override bool CanConvert(Type objectType) => typeof(IEnumerable<T>).IsAssignableFrom(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartArray();
        foreach (var item in (IEnumerable<T>)value!)
            JsonPolymorph.ToNode(item, writer, serializer).WriteTo(writer);
        writer.WriteEndArray();
    }

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var list = new List<T>();
        if (reader.TokenType == JsonToken.Null)
            return list;
        foreach (var token in JArray.Load(reader))
        {
            var name = token is JObject node ? node[JsonPolymorph.Member] : null;
            if (Read(token, serializer) is { } item)
                list.Add(item);
            else if (typeof(T).IsAssignableTo(typeof(IRequirement)))
                Log.Error($"[Json] {typeof(T).Name} of the unknown class '{name}' is left out");
        }
        return list;
    }

    protected virtual T? Read(JToken token, JsonSerializer serializer) => JsonPolymorph.FromNode<T>(token, serializer);
}

/// <summary>Converts a list of polymorphic records of the profile. A damaged one is left out and logged.</summary>
public sealed class JsonConverterRecordList<T> : JsonConverterPolymorphicList<T>
    where T : class
{
    protected override T? Read(JToken token, JsonSerializer serializer)
    {
        var name = $"{((token as JObject)?[JsonPolymorph.Member] as JValue)?.Value} at {token.Path}";
        try
        {
            var item = base.Read(token, serializer);
            (item as ProfileRecord)?.RefuseEmptyEntries(token);
            return item;
        }
        catch (Exception ex) when (ex.IsBadData())
        {
            JsonFailure.LogRefusal($"[Profile] {name} is left out", ex);
            return null;
        }
    }
}
