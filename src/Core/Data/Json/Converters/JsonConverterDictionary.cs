namespace Core.Data;

public sealed class JsonConverterDictionary<T> : JsonConverterMap<string, T>
{
    protected override string NameOf(string key) => key;

    protected override bool TryParse(string name, out string key)
    {
        key = name;
        return true;
    }
}

/// <summary>Converts a dictionary whose keys are constructed from a string, such as asset references.</summary>
public sealed class JsonConverterDictionary<TKey, TValue> : JsonConverterMap<TKey, TValue>
    where TKey : notnull
{
    protected override string NameOf(TKey key) => key.ToString()!;

    protected override bool TryParse(string name, out TKey key)
    {
        key = (TKey)Activator.CreateInstance(typeof(TKey), name)!;
        return true;
    }
}

/// <summary>Converts a dictionary with enum keys, ignoring case. Unknown keys are logged and skipped.</summary>
public sealed class JsonConverterEnumDictionary<TKey, TValue> : JsonConverterMap<TKey, TValue>
    where TKey : struct, Enum
{
    protected override string NameOf(TKey key) => key.ToString();

    protected override bool TryParse(string name, out TKey key)
    {
        if (Enum.TryParse(name, ignoreCase: true, out key))
            return true;
        Log.Error($"[JsonConverterEnumDictionary] Unable to parse enum value {name} of type {typeof(TKey).FullName}");
        return false;
    }
}
