using System.Text;

namespace Core.Localization;

/// <summary>Reads the game's text tables, which lie in one folder per feature.</summary>
public sealed class TextFiles(string folder)
{
    /// <summary>The name of the tables whose texts are the same in every language.</summary>
    public const string Shared = "shared";

    /// <summary>Joins all features' tables of one name. Logs an error for each key that is defined twice.</summary>
    /// <param name="name">A language code or <see cref="Shared"/>.</param>
    public string Read(string name)
    {
        var joined = new StringBuilder();
        var owners = new Dictionary<string, string>();
        var files = Directory.EnumerateFiles(folder, $"{name}.txt", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            var text = File.ReadAllText(file);
            var owner = Path.GetRelativePath(folder, file);
            foreach (var (key, _) in TextTable.Entries(text))
            {
                if (!owners.TryAdd(key, owner))
                    Log.Error($"[Localization] Key '{key}' is defined in both {owners[key]} and {owner}");
            }
            joined.Append(text).Append('\n');
        }
        return joined.ToString();
    }
}
