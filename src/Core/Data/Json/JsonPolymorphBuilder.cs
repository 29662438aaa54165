using System.Reflection;

namespace Core.Data;

/// <summary>Maps polymorph keys to classes. Built once from all marked classes.</summary>
public static class JsonPolymorphBuilder
{
    static readonly Dictionary<string, Type> CLASSES = [];
    static readonly Dictionary<Type, string> TYPES = [];
    static readonly Dictionary<string, Type> Named = [];

    static JsonPolymorphBuilder()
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

    public static string? GetTarget(Type type) => TYPES.GetValueOrDefault(type);

    public static Type? GetClass(string? key) => string.IsNullOrEmpty(key) ? null : CLASSES.GetValueOrDefault(key);

    /// <summary>Returns the class with this simple name, if "$type" is allowed to name it.</summary>
    internal static Type? GetNamed(string name) => Named.GetValueOrDefault(name);

    static void Add(Dictionary<string, Type> to, string key, Type type)
    {
        if (!to.TryAdd(key, type))
            throw new InvalidOperationException(
                $"[JsonPolymorphBuilder] Two different types registered on the same key: {key} -> {type.FullName}, {to[key].FullName}"
            );
    }
}
