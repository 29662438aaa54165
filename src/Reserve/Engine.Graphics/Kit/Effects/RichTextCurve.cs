namespace Engine.Graphics;

/// <summary>Bends a label's text along a curve.</summary>
public sealed class RichTextCurve : TextEffect
{
    /// <summary>The fraction of the label's width over which the slope is measured.</summary>
    const float SlopeStep = 0.001f;

    /// <summary>The height of the text line, from the label's left edge (0) to its right edge (1).</summary>
    public Curve Curve
    {
        get;
        set => Change(ref field, value);
    } = new(new(0, 0, 2, 2), new(0.5f, 0.5f), new(1, 0, -2, -2));

    /// <summary>Multiplies the curve's value.</summary>
    public float Scale
    {
        get;
        set => Change(ref field, value);
    } = 10;

    public override Vector2 Move(Vector2 point, in Glyph glyph)
    {
        var anchor = new Vector2(glyph.IsJoined ? point.X : glyph.Center.X, glyph.Baseline);
        var t = anchor.X / LabelSize.X + 0.5f;
        var height = Curve.At(t) * Scale;
        var angle = MathF.Atan2(Curve.At(t + SlopeStep) * Scale - height, LabelSize.X * SlopeStep);
        return anchor + new Vector2(0, height) + Vector2.Transform(point - anchor, Matrix3x2.CreateRotation(angle));
    }
}
