using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A busy indicator: a bead that circles a golden ring.</summary>
public sealed class Spinner : Element, IDrawn
{
    const float Side = 200,
        Radius = 78,
        Width = 24,
        RoundSeconds = 1.2f;

    static readonly Sprite Bead = new Recipe("spinner.bead", new(40, 40), 8, 0, (canvas, r) =>
    {
        using var bead = Shapes.Circle(r.Mid(), r.MidX);
        canvas.Line(bead, Theme.Gold.Outline, 8);
        canvas.Fill(bead, SKColors.White, Theme.Gold.Specular);
    });

    public void Draw(Painter painter)
    {
        var middle = Size / 2;
        Belt(painter, middle, Radius - Width / 2, Width);
        var (sin, cos) = Math.SinCos(Object.Scene!.Loop.Frame.UnscaledTime / RoundSeconds * Math.Tau);
        painter.Draw(Bead, middle + new Vector2((float)cos, (float)sin) * Radius - Bead.Size / 2, Bead.Size);
    }

    /// <summary>Draws the golden ring of the game's logo at any size.</summary>
    public static void Belt(Painter painter, Vector2 middle, float inner, float width)
    {
        painter.Ring(middle, inner, width, Theme.Gold.Outline.ToColor());
        painter.Ring(middle, inner + width * 0.1f, width * 0.8f, Theme.Gold.Tint.ToColor());
        painter.Ring(middle, inner + width * 0.2f, width * 0.3f, Theme.Gold.Specular.ToColor());
    }

    protected override Vector2 MeasureContent(float width) => new(Side);
}
