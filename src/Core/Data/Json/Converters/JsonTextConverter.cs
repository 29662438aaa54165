using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Base class for converters that store a value as a single string.</summary>
public abstract class JsonTextConverter<T> : JsonConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(T);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value == null)
            writer.WriteNull();
        else if (value is T item)
            writer.WriteValue(Serialize(item));
        else
            throw new Serialization.JsonException($"Expected {typeof(T).FullName} object value");
    }

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        if (reader.TokenType == JsonToken.Null)
            return null;
        var kind = reader.TokenType == JsonToken.String ? "string" : "object";
        var shown = reader.Value;
        try
        {
            return Deserialize(kind == "string" ? (string)reader.Value! : JObject.Load(reader).ToString());
        }
        catch (Exception ex)
        {
            throw reader.Failure($"Error parsing {typeof(T).FullName} {kind}: {shown}", ex);
        }
    }

    protected abstract string Serialize(T value);
    protected abstract T Deserialize(string text);
}
