namespace Core.Localization;

/// <summary>
/// Parses text tables: one "key = text" per line, and comments that begin with #. In a text, \n is a line break, {0} a
/// parameter, &amp;zwsp; a place where a line may break and &amp;wj; one where it may not.
/// </summary>
public static class TextTable
{
    /// <summary>Returns the texts by key. If a key is repeated, its first text is used.</summary>
    public static Dictionary<string, string> Parse(string? text)
    {
        var table = new Dictionary<string, string>();
        foreach (var (key, value) in Entries(text))
            table.TryAdd(key, value);
        return table;
    }

    internal static IEnumerable<(string Key, string Text)> Entries(string? text)
    {
        foreach (var line in (text ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#'))
                continue;
            var parts = line.TrimEnd('\r').Split('=', 2, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length == 2)
                yield return (parts[0].Trim(), parts[1].Trim().DecodeNewLines());
        }
    }
}
