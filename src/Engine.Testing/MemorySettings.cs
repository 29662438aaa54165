using System.Globalization;

namespace Engine.Testing;

/// <summary>Device settings that are gone after the test.</summary>
public sealed class MemorySettings : ISettings
{
    readonly Dictionary<string, string> _values = [];

    public bool Has(string key) => _values.ContainsKey(key);
    public string GetText(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public void Set(string key, string value) => _values[key] = value;
    public void Set(string key, int value) => _values[key] = value.ToString(CultureInfo.InvariantCulture);
    public void Set(string key, float value) => _values[key] = value.ToString(CultureInfo.InvariantCulture);
    public void Remove(string key) => _values.Remove(key);
    public void Save() { }
}
