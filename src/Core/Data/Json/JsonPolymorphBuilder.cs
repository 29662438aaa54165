using System.Reflection;

namespace Core.Data;

/// <summary>Maps polymorph keys to classes. Built once from all marked classes.</summary>
public static class JsonPolymorphBuilder
{
    static readonly Dictionary<string, Type> CLASSES = [];
    static readonly Dictionary<Type, string> TYPES = [];
    static readonly Dictionary<string, Type> Named = [];

    // Thrown at every use. As the exception of a static constructor, it would not say which classes share a key.
    static readonly Exception? Fault;

    static JsonPolymorphBuilder()
    {
        try
        {
            RegisterAll();
        }
        catch (InvalidOperationException ex)
        {
            Fault = ex;
        }
    }

    public static string? GetTarget(Type type) => Find(TYPES, type);

    public static Type? GetClass(string? key) => string.IsNullOrEmpty(key) ? null : Find(CLASSES, key);

    /// <summary>Returns the class with this simple name, if "$type" is allowed to name it.</summary>
    internal static Type? GetNamed(string name) => Find(Named, name);

    static TValue? Find<TKey, TValue>(Dictionary<TKey, TValue> map, TKey key)
        where TKey : notnull => Fault == null ? map.GetValueOrDefault(key) : throw Fault;

    static void RegisterAll()
    {
        foreach (var type in ReflectionUtils.GetAllTypes())
        {
            if (type.IsAbstract || type.ContainsGenericParameters)
                continue;
            if (type.GetCustomAttribute<JsonPolymorphAttribute>(false) is { } mark)
                Register(mark.Type == JsonPolymorphAttribute.TYPE ? type.Name : mark.Type, type);
            else if (type.IsDefined(typeof(JsonNamedAttribute), false))
                Add(Named, type.Name, type);
        }
    }

    static void Register(string key, Type type)
    {
        Add(CLASSES, key, type);
        TYPES[type] = key;
        Named.TryAdd(type.Name, type);
    }

    static void Add(Dictionary<string, Type> to, string key, Type type)
    {
        if (!to.TryAdd(key, type))
            throw new InvalidOperationException(
                $"[JsonPolymorphBuilder] Two different types registered on the same key: {key} -> {type.FullName}, {to[key].FullName}"
            );
    }
}
