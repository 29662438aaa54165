using System.Globalization;

namespace Core.Common.Collections;

/// <summary>The named fields of one analytics event: every value is kept as text that reads the same in all languages.</summary>
public sealed class Properties(bool ignoreNullValues) : OrderedDictionary<string, string>
{
    public Properties()
        : this(true) { }

    public bool IgnoreNullValues { get; set; } = ignoreNullValues;

    public static implicit operator Properties(OrderedDictionary<string, object> fields)
    {
        var properties = new Properties();
        foreach (var (key, value) in fields)
            properties.Add(key, value);
        return properties;
    }

    /// <summary>Numbers with a point, at most 7 (single) or 15 digits (double); names of enumeration values; nothing is empty.</summary>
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

    /// <summary>Skips what has no key, and what has no value if <see cref="IgnoreNullValues"/> says so.</summary>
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
