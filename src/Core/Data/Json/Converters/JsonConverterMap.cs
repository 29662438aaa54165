using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>
/// Converts a dictionary to and from an object with one member per entry. Reading creates a new dictionary of the
/// declared type; null gives an empty one.
/// </summary>
public abstract class JsonConverterMap<TKey, TValue> : JsonConverter, ICollectionConverter
    where TKey : notnull
{
    public override bool CanConvert(Type objectType) => typeof(IDictionary<TKey, TValue>).IsAssignableFrom(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value is not IEnumerable<KeyValuePair<TKey, TValue>> map)
        {
            Log.Error($"[Json] {GetType().Name}: existing value is not IDictionary<string, T>! Path: {writer.Path}");
            writer.WriteNull();
            return;
        }
        writer.WriteStartObject();
        foreach (var (key, item) in map)
        {
            writer.WritePropertyName(NameOf(key));
            Write(item, writer, serializer);
        }
        writer.WriteEndObject();
    }

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var type = objectType.IsInterface ? typeof(Dictionary<TKey, TValue>) : objectType;
        var map = (IDictionary<TKey, TValue>)Activator.CreateInstance(type)!;
        if (reader.TokenType == JsonToken.Null)
            return map;
        foreach (var member in JObject.Load(reader).Properties())
            if (TryParse(member.Name, out var key) && TryRead(member.Value, serializer, out var item))
                map.Add(key, item);
        return map;
    }

    protected abstract string NameOf(TKey key);

    /// <summary>Parses a member name as a key. Returning false skips the entry.</summary>
    protected abstract bool TryParse(string name, out TKey key);

    /// <summary>Writes a value as a root document would be written, without an automatic type name.</summary>
    protected virtual void Write(TValue value, JsonWriter writer, JsonSerializer serializer) =>
        (value == null ? JValue.CreateNull() : JToken.FromObject(value, serializer)).WriteTo(writer);

    protected virtual bool TryRead(JToken token, JsonSerializer serializer, out TValue value)
    {
        value = token.ToObject<TValue>(serializer)!;
        return true;
    }
}
