using System.Numerics;

namespace Engine.Graphics;

public enum SpriteMaskInteraction
{
    None = 0,
    VisibleInsideMask = 1,
    VisibleOutsideMask = 2,
}

/// <summary>An invisible sprite that shows or hides the level's masked sprites where it is opaque.</summary>
public sealed class SpriteMask(Sprite sprite) : Component
{
    internal void Draw(Painter painter)
    {
        var unit = painter.LevelUnit;
        painter.At = Matrix3x2.CreateScale(unit, -unit) * painter.LevelSpaceOf(Object);
        painter.Draw(sprite, -sprite.Size / 2, sprite.Size);
    }
}
