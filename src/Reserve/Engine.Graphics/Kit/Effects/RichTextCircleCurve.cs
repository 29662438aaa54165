namespace Engine.Graphics;

/// <summary>Lays a label's text on a circle.</summary>
public sealed class RichTextCircleCurve : TextEffect
{
    /// <summary>The point of the text line that keeps its place, in the label's space.</summary>
    public Vector2 Pivot
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// Negative values put the center below the text. 0 is replaced by a quarter circle that bulges upwards.
    /// </summary>
    public float Radius
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The rotation of the whole arrangement in degrees.</summary>
    public float Angle
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// Whether characters are bent instead of being moved as rigid pieces. Joined scripts are always bent.
    /// </summary>
    public bool AllowDeformation
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>
    /// The center of the circle. Setting it changes the angle and the radius, but not the radius's sign.
    /// </summary>
    public Vector2 Center
    {
        get => Pivot + Direction(float.DegreesToRadians(Angle + 90)) * Radius;
        set
        {
            var offset = value - Pivot;
            var sign = Radius >= 0 ? 1 : -1;
            var angle = float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)) - 90 + (sign < 0 ? 180 : 0);
            Angle = angle > 180 ? angle - 360 : angle;
            Radius = sign * offset.Length();
        }
    }

    public override Vector2 Move(Vector2 point, in Glyph glyph)
    {
        var anchor = AllowDeformation || glyph.IsJoined ? point : glyph.Center;
        var theta = float.DegreesToRadians(Angle - 90) + (Radius == 0 ? 0 : (anchor.X - Pivot.X) / Radius);
        var offset = Vector2.Transform(point - anchor, Matrix3x2.CreateRotation(theta + MathF.PI / 2));
        return Center + Direction(theta) * (Radius - anchor.Y) + offset;
    }

    internal override void Prepare(Text text, Vector2 labelSize)
    {
        base.Prepare(text, labelSize);
        if (Radius == 0)
            Radius = -2 * text.Size.X / MathF.PI;
    }

    static Vector2 Direction(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));
}
