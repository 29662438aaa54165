namespace Engine.Graphics;

/// <summary>Slants a label's text.</summary>
public sealed class RichTextSkew : TextEffect
{
    /// <summary>The slant in degrees; positive values lean to the right.</summary>
    public float Angle
    {
        get;
        set => Change(ref field, value);
    }

    public override Vector2 Move(Vector2 point, in Glyph glyph) =>
        point with
        {
            X = point.X + (point.Y - glyph.Baseline) * MathF.Tan(float.DegreesToRadians(Angle)),
        };
}
