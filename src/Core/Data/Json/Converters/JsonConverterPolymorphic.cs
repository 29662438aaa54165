using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Converts a value of any class derived from <typeparamref name="T"/>.</summary>
public sealed class JsonConverterPolymorphic<T> : JsonConverter
    where T : class
{
    public override bool CanConvert(Type objectType) => objectType == typeof(T);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        JsonPolymorph.ToNode(value, writer, serializer).WriteTo(writer);

    public override object? ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    ) =>
        reader.TokenType == JsonToken.Null
            ? null
            : JsonPolymorph.FromNode<T>(JObject.Load(reader), serializer, typeof(T));
}
