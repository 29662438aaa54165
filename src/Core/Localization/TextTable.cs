namespace Core.Localization;

/// <summary>
/// Texts by their keys, one "key = text" a line. Lines that begin with # are comments. In a text, \n is a line break, {0} a parameter,
/// &amp;zwsp; a place where a line may break and &amp;wj; one where it may not.
/// </summary>
public static class TextTable
{
    /// <summary>The first line of a key counts.</summary>
    public static Dictionary<string, string> Parse(string? text)
    {
        var table = new Dictionary<string, string>();
        foreach (var line in (text ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.StartsWith('#'))
                continue;
            var parts = line.TrimEnd('\r').Split('=', 2, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length == 2)
                table.TryAdd(parts[0].Trim(), parts[1].Trim().DecodeNewLines());
        }
        return table;
    }
}
