using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>A value that provides its own dictionary key.</summary>
public interface IMappedListEntry
{
    string Key { get; }
}

/// <summary>Converts a dictionary to and from the list of its values, each of which carries its key.</summary>
public sealed class JsonConverterMappedList<T> : JsonConverter, ICollectionConverter
    where T : class, IMappedListEntry
{
    public override bool CanConvert(Type objectType) => typeof(IDictionary<string, T>).IsAssignableFrom(objectType);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        writer.WriteStartArray();
        foreach (var item in ((IDictionary<string, T>)value!).Values)
            JToken.FromObject(item, serializer).WriteTo(writer);
        writer.WriteEndArray();
    }

    public override object ReadJson(
        JsonReader reader,
        Type objectType,
        object? existingValue,
        JsonSerializer serializer
    )
    {
        var map = (IDictionary<string, T>)Activator.CreateInstance(objectType)!;
        if (reader.TokenType == JsonToken.Null)
            return map;
        foreach (var token in JArray.Load(reader))
            if (token.ToObject<T>(serializer) is { } item)
                map.Add(item.Key ?? throw reader.Failure("An entry has no key"), item);
        return map;
    }
}
