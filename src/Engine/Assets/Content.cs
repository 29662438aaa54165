namespace Engine;

/// <summary>The folder <c>content</c>: levels, configurations, texts, fonts, sounds.</summary>
public sealed class Content(string folder)
{
    public const string Override = "LOOPLINE_CONTENT";

    public string Folder => folder;

    public string PathOf(string name) => Path.Combine(folder, name);

    /// <summary>By the override, else beside the program, else by walking up from it: only publishing copies the folder.</summary>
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
