namespace Engine.Graphics;

/// <summary>The close button of a window.</summary>
public sealed class CloseCross(Action? clicked = null) : SquareButton(Sign.Close, clicked, Theme.Stop);
