namespace Engine.Graphics;

/// <summary>Draws a sprite fitted into a rectangle on a level object. Sizes are in level units, with y up.</summary>
public sealed class SpriteImageRenderer : Component, IDrawn
{
    public Sprite? Sprite
    {
        get;
        set
        {
            var isEmpty = value is { Size: not { X: > 0, Y: > 0 } };
            if (isEmpty)
                Log.Error("[SpriteImageRenderer] The sprite has no width or height");
            field = isEmpty ? null : value;
        }
    }

    /// <summary>The center of the rectangle.</summary>
    public Vector2 Offset { get; set; }
    public Vector2 Size { get; set; } = Vector2.One;
    public Color Color { get; set; } = Color.White;
    public bool PreserveAspectRatio { get; set; } = true;

    /// <summary>Where a sprite that does not fill the rectangle lies, from (0, 0) at the lower left to (1, 1).</summary>
    public Vector2 Anchor { get; set; } = new(0.5f);

    /// <summary>The part of the rectangle that the sprite covers.</summary>
    public (Vector2 LowerLeft, Vector2 Size) Fit
    {
        get
        {
            var size = Size;
            if (PreserveAspectRatio && Sprite is { Size: var natural })
                size = natural * Math.Min(Size.X / natural.X, Size.Y / natural.Y);
            return (Offset - Size / 2 + Anchor * (Size - size), size);
        }
    }

    public void Draw(Painter painter)
    {
        var (corner, size) = Fit;
        if (Sprite == null || size is not { X: > 0, Y: > 0 })
            return;
        var unit = painter.LevelUnit;
        painter.Draw(Sprite, new Vector2(corner.X, -corner.Y - size.Y) / unit, size / unit, Color);
    }
}
