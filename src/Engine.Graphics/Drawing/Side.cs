namespace Engine.Graphics;

/// <summary>Horizontal text alignment. <see cref="Start"/> follows the reading direction.</summary>
public enum Side
{
    Start,
    Center,
    End,
}
