using System.Globalization;

namespace Core.Common.Collections;

/// <summary>The fields of an analytics event, stored as culture-invariant text.</summary>
public sealed class Properties(bool ignoreNullValues) : OrderedDictionary<string, string>
{
    public Properties()
        : this(true) { }

    public bool IgnoreNullValues { get; set; } = ignoreNullValues;

    /// <summary>The stored text. Writing <c>null</c> stores an empty text; <see cref="Set"/> takes any value.</summary>
    public new string? this[string key]
    {
        get => base[key];
        set => base[key] = value ?? "";
    }

    public static implicit operator Properties(OrderedDictionary<string, object> fields)
    {
        var properties = new Properties();
        foreach (var (key, value) in fields)
            properties.Add(key, value);
        return properties;
    }

    /// <summary>
    /// Formats a value invariantly: 7 digits for a float, 15 for a double, an empty string for <c>null</c>.
    /// </summary>
    public static string TextOf(object? value) =>
        value switch
        {
            null => "",
            float number => number.ToString("G7", CultureInfo.InvariantCulture),
            double number => number.ToString("G15", CultureInfo.InvariantCulture),
            IFormattable other => other.ToString(null, CultureInfo.InvariantCulture),
            _ => value.ToString() ?? "",
        };

    public void Set(string key, object? value) => this[key] = TextOf(value);

    /// <summary>Adds a field. Skips null keys, and null values if <see cref="IgnoreNullValues"/> is set.</summary>
    public void Add(string? key, object? value)
    {
        if (key != null && (value != null || !IgnoreNullValues))
            base.Add(key, TextOf(value));
    }

    public Properties Merge(string key, object? value, bool? ignoreNulls = null)
    {
        if (value != null || !(ignoreNulls ?? IgnoreNullValues))
            Set(key, value);
        return this;
    }

    public Properties Merge(IEnumerable<KeyValuePair<string, string>>? pairs) =>
        (Properties)Merge(pairs, IgnoreNullValues);

    public Properties Clone()
    {
        var clone = new Properties(IgnoreNullValues);
        foreach (var (key, value) in this)
            clone.Add(key, value);
        return clone;
    }
}
