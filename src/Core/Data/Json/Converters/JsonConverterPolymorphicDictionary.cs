using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Converts a dictionary of polymorphic values. Entries of unknown classes are skipped.</summary>
public abstract class JsonConverterPolymorphicMap<TKey, TValue> : JsonConverterMap<TKey, TValue>
    where TKey : notnull
    where TValue : class
{
    protected override void Write(TValue value, JsonWriter writer, JsonSerializer serializer) =>
        JsonPolymorph.ToNode(value, writer, serializer).WriteTo(writer);

    protected override bool TryRead(JToken token, JsonSerializer serializer, out TValue value)
    {
        value = JsonPolymorph.FromNode<TValue>(token, serializer)!;
        return value != null;
    }
}

public sealed class JsonConverterPolymorphicDictionary<T> : JsonConverterPolymorphicMap<string, T>
    where T : class
{
    protected override string NameOf(string key) => key;

    protected override bool TryParse(string name, out string key)
    {
        key = name;
        return true;
    }
}

/// <summary>Converts a dictionary of polymorphic values whose keys convert to and from a string.</summary>
public sealed class JsonConverterPolymorphicDictionary<TKey, TValue> : JsonConverterPolymorphicMap<TKey, TValue>
    where TKey : struct, IStringConvertible<TKey>
    where TValue : class
{
    protected override string NameOf(TKey key) => key.ToString()!;

    protected override bool TryParse(string name, out TKey key)
    {
        key = new TKey().FromString(name);
        return true;
    }
}

public interface IStringConvertible<T>
{
    T FromString(string text);
}
