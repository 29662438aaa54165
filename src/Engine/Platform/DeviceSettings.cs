using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Stores settings in a JSON file or, without a file, in memory only.</summary>
public sealed class DeviceSettings(string? file = null) : ISettings, IDisposable
{
    readonly SortedDictionary<string, string> _values = Read(file);
    bool _isChanged;

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetText(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(_values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        if (_values.TryGetValue(key, out var old) && old == value)
            return;
        _values[key] = value;
        _isChanged = true;
    }

    public void Remove(string key) => _isChanged |= _values.Remove(key);

    public void Save()
    {
        if (file == null || !_isChanged)
            return;
        using var bytes = new MemoryStream();
        using (var json = new Utf8JsonWriter(bytes, new() { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in _values)
                json.WriteString(key, value);
            json.WriteEndObject();
        }
        try
        {
            SafeFile.Write(file, bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
            _isChanged = false;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Settings] Could not save: {ex.Message}", ex);
        }
    }

    public void Dispose() => Save();

    /// <summary>Reads the settings. An unreadable file is renamed, so that it is not overwritten.</summary>
    static SortedDictionary<string, string> Read(string? file)
    {
        var values = new SortedDictionary<string, string>(StringComparer.Ordinal);
        if (file == null || !File.Exists(file))
            return values;
        try
        {
            using var json = JsonDocument.Parse(SafeFile.Read(file, File.ReadAllBytes));
            foreach (var member in json.RootElement.EnumerateObject())
                values[member.Name] = member.Value.ToString();
        }
        catch (Exception ex)
            when (ex is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Settings] {file} cannot be read and is kept as {file}.damaged: {ex.Message}");
            MoveAside(file);
        }
        return values;
    }

    static void MoveAside(string file)
    {
        try
        {
            File.Move(file, file + ".damaged", overwrite: true);
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Settings] Could not move the file: {ex.Message}");
        }
    }
}
