using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

public sealed class JsonConverterHashSet<T> : JsonConverter, ICollectionConverter
{
    public override bool CanConvert(Type objectType) => objectType == typeof(HashSet<T>);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        JArray.FromObject(value!, serializer).WriteTo(writer);

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var set = new HashSet<T>();
        if (reader.TokenType == JsonToken.Null)
            return set;
        foreach (var token in JArray.Load(reader))
            if (token.ToObject<T>(serializer) is { } item)
                set.Add(item);
        return set;
    }
}
