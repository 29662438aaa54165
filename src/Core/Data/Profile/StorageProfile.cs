using System.Globalization;
using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Stores small values by key, for state that needs no record of its own.</summary>
[JsonPolymorph]
public sealed class StorageProfile : ProfileRecord
{
    [JsonProperty("Storage"), JsonConverter(typeof(JsonConverterDictionary<string>))]
    readonly Dictionary<string, string> _storage = [];

    public void Set(string key, string value)
    {
        Check(key);
        if (_storage.TryGetValue(key, out var known) && known == value)
            return;
        _storage[key] = value;
        SetDirty();
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, long value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, bool value) => Set(key, value ? 1 : 0);

    public string GetString(string key, string fallback = "")
    {
        Check(key);
        return _storage.GetValueOrDefault(key, fallback);
    }

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value
            : fallback;

    public long GetLong(string key, long fallback = 0) =>
        long.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value
            : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public bool GetBool(string key, bool fallback = false) =>
        GetInt(key, -1) is var value && value == -1 ? fallback : value == 1;

    public void DeleteKey(string key)
    {
        if (_storage.Remove(key))
            SetDirty();
    }

    static void Check(string key)
    {
        if (string.IsNullOrEmpty(key))
            throw new ArgumentException("Key is null!", nameof(key));
    }
}
