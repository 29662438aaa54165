using Engine.Graphics;

namespace Engine.Testing;

/// <summary>Says what is on screen, for the messages of failed tests.</summary>
static class ScreenSummary
{
    const int MaxTexts = 40,
        MaxLength = 50,
        MaxElements = 30;

    public static string Of(SceneObject root)
    {
        var windows = Collect<UIContainer>(root).Select(NameOf);
        var texts = Collect<Label>(root).Select(label => label.Words).Where(words => words != "").Select(Quote);
        // The parts that every screen consists of say little about this one.
        var elements = Collect<Element>(root)
            .Where(element =>
                element.GetType().Assembly is var own
                && own != typeof(Element).Assembly
                && own != typeof(Label).Assembly
            )
            .CountBy(element => element.GetType().Name)
            .Select(type => type.Value == 1 ? type.Key : $"{type.Key} ×{type.Value}");
        return $"""
            Windows: {List(windows, MaxElements)}
            Texts: {List(texts, MaxTexts)}
            Elements: {List(elements, MaxElements)}
            """;
    }

    static List<T> Collect<T>(SceneObject root)
        where T : class
    {
        var found = new List<T>();
        root.Collect(found);
        return found;
    }

    /// <summary>Returns the class of the window that a frame belongs to.</summary>
    static string NameOf(UIContainer frame)
    {
        var owner = frame.Object.Parent?.Get<Element>();
        return (owner is null or Canvas ? frame : owner).GetType().Name;
    }

    static string Quote(string words) =>
        $"\"{(words.Length > MaxLength ? words[..MaxLength] + "…" : words).ReplaceLineEndings(" ")}\"";

    static string List(IEnumerable<string> entries, int max)
    {
        var all = entries.ToList();
        return all.Count == 0
            ? "none"
            : string.Join(", ", all.Take(max)) + (all.Count > max ? $" and {all.Count - max} more" : "");
    }
}
