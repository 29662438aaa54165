namespace Engine.Graphics;

/// <summary>A background that determines the colors of the text on it.</summary>
public interface IGround
{
    /// <param name="isQuiet">Whether the text is secondary, such as an explanation.</param>
    Ink InkOn(Theme theme, bool isQuiet);
}
