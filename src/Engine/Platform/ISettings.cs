namespace Engine;

/// <summary>
/// Small values stored per device, outside the saved game. Written by <see cref="Save"/> and on exit.
/// </summary>
public interface ISettings
{
    bool Has(string key);
    string GetText(string key, string fallback = "");
    int GetInt(string key, int fallback = 0);
    float GetFloat(string key, float fallback = 0);
    void Set(string key, string value);
    void Set(string key, int value);
    void Set(string key, float value);
    void Remove(string key);
    void Save();
}
