namespace Engine.Graphics;

/// <summary>The fill and outline colors of a text.</summary>
/// <param name="Sign">The color of icons next to the text, if it differs from the letters.</param>
public readonly record struct Ink(Color Letters, Color Rim = default, Color? Sign = null);
