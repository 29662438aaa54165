namespace Engine.Graphics;

/// <summary>The colours of a text: its letters, and the rim that holds them together on a coloured face.</summary>
/// <param name="Sign">For the signs beside it, where they are not as the letters.</param>
public readonly record struct Ink(Colour Letters, Colour Rim = default, Colour? Sign = null);

/// <summary>What a text stands on decides its ink.</summary>
public interface IGround
{
    /// <param name="isQuiet">For explanations and side remarks.</param>
    Ink InkOn(Theme theme, bool isQuiet);
}
