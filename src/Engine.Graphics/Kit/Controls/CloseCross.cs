namespace Engine.Graphics;

/// <summary>The close button of a window.</summary>
public sealed class CloseCross(Action? clicked = null, Tone? tone = null, float side = 104)
    : SquareButton(Sign.Close, clicked, tone ?? Theme.Stop, side);
