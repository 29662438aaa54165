using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Reads and writes objects whose concrete class is identified by the key in "__type".</summary>
public static class JsonPolymorph
{
    public const string Member = "__type";
    const string NameMember = "$type";

    /// <summary>Serializes a root object. A class without a key is identified by "$type".</summary>
    public static JObject Serialize<T>(T item, JsonSerializer serializer)
        where T : notnull
    {
        var node = JObject.FromObject(item, serializer);
        var type = item.GetType();
        if (type == typeof(T) && type.IsSealed)
            return node;
        if (JsonPolymorphBuilder.GetTarget(type) is { Length: > 0 } key)
            node.AddFirst(new JProperty(Member, key));
        else
            node.AddFirst(new JProperty(NameMember, TypeNames.Of(type)));
        return node;
    }

    public static T? Deserialize<T>(JObject node, JsonSerializer? serializer = null, Type? type = null)
    {
        if (typeof(T).IsSealed)
            type = typeof(T);
        type ??= JsonPolymorphBuilder.GetClass((string?)node[Member]) ?? TypeNames.Find((string?)node[NameMember]);
        return type != null && node.ToObject(type, serializer ?? JsonSerializer.Create()) is T item ? item : default;
    }

    /// <summary>Serializes one value of a polymorphic member, list or dictionary.</summary>
    internal static JObject ToNode(object? value, JsonWriter writer, JsonSerializer serializer)
    {
        if (value == null)
            throw new JsonSerializationException("A polymorphic collection contains null", writer.Path, 0, 0, null);
        var node = JObject.FromObject(value, serializer);
        if (JsonPolymorphBuilder.GetTarget(value.GetType()) is { Length: > 0 } key)
            node.AddFirst(new JProperty(Member, key));
        return node;
    }

    /// <summary>Reads one value. Returns null for an unknown key without a <paramref name="fallback"/>.</summary>
    internal static T? FromNode<T>(JToken token, JsonSerializer serializer, Type? fallback = null)
    {
        if (token is not JObject node)
            throw new JsonSerializationException($"Expected an object at '{token.Path}', but found {token.Type}");
        var key = (string?)node[Member];
        node.Remove(Member);
        if ((JsonPolymorphBuilder.GetClass(key) ?? fallback) is not { } type)
            return default;
        return node.ToObject(type, serializer) switch
        {
            null => default,
            T item => item,
            var other => throw new JsonSerializationException(
                $"'{node.Path}' should be {typeof(T).Name}, but is {other.GetType().Name}"
            ),
        };
    }
}
