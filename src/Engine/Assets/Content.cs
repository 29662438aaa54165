namespace Engine;

/// <summary>The <c>content</c> folder: levels, configurations, texts, fonts and sounds.</summary>
public sealed class Content(string folder)
{
    public const string Override = "LOOPLINE_CONTENT";

    public string Folder => folder;

    public string PathOf(string name) => Path.Combine(folder, name);

    /// <summary>
    /// Uses the override variable if set; otherwise searches the program's folder and its parents, because only
    /// publishing copies the content.
    /// </summary>
    public static Content Find()
    {
        if (Environment.GetEnvironmentVariable(Override) is { Length: > 0 } given)
            return new(given);
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "fonts")))
                return new(Path.Combine(at.FullName, "content"));
        throw new DirectoryNotFoundException($"No folder 'content' beside or above {AppContext.BaseDirectory}");
    }
}
