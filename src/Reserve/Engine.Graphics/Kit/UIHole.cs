using SkiaSharp;

namespace Engine.Graphics;

/// <summary>A veil with a soft round hole, through which the pointer reaches what lies below.</summary>
public sealed class UIHole(Action? clicked = null) : UIVeil(clicked)
{
    /// <summary>The edge is baked in this many degrees of softness, so that animating it bakes few sprites.</summary>
    const int SmoothSteps = 12;

    static readonly Sprite Plain = BackdropArt.Plain;
    static readonly Sprite[] Edges =
    [
        .. Enumerable.Range(0, SmoothSteps + 1).Select(step => new Sprite(Hole(SoftnessOf(step)))),
    ];

    /// <summary>The center of the hole, in design units from the lower left corner.</summary>
    public Vector2 Center { get; set; }

    /// <summary>The radius of the hole in design units; 0 closes it.</summary>
    public float Radius { get; set; }

    /// <summary>The width of the soft edge as a fraction of the radius, from 0 to 1.</summary>
    public float Smooth { get; set; } = 0.16f;

    public void SetState(bool isOn) => Object.IsActiveSelf = isOn;

    protected override bool Hits(Vector2 point) =>
        base.Hits(point) && (Radius <= 0 || Vector2.Distance(point, Center) > Radius);

    private protected override void Fill(Painter painter, Color color)
    {
        if (Radius <= 0)
        {
            base.Fill(painter, color);
            return;
        }
        var step = (int)MathF.Round(Math.Clamp(Smooth, 0, 1) * SmoothSteps);
        var side = 2 * Radius * ExtentOf(SoftnessOf(step));
        var corner = new Vector2(Center.X, Size.Y - Center.Y) - new Vector2(side / 2);
        painter.Draw(Edges[step], corner, new(side), color);
        painter.Draw(Plain, Vector2.Zero, new(Size.X, corner.Y), color);
        painter.Draw(Plain, new(0, corner.Y + side), new(Size.X, Size.Y - corner.Y - side), color);
        painter.Draw(Plain, new(0, corner.Y), new(corner.X, side), color);
        painter.Draw(Plain, new(corner.X + side, corner.Y), new(Size.X - corner.X - side, side), color);
    }

    static float SoftnessOf(int step) => Math.Max(0.01f, step / (float)SmoothSteps);

    /// <summary>Returns half the side of <see cref="Hole"/> as a multiple of the hole's radius.</summary>
    static float ExtentOf(float softness) => 1.08f + softness / 2;

    /// <summary>Draws a white square with a soft round hole.</summary>
    /// <param name="softness">The width of the edge as a fraction of the radius.</param>
    static Recipe Hole(float softness) => new($"hole.{softness}", new(256, 256), 0, 0, (canvas, r) =>
        {
            var open = SKColors.White.Alpha(0);
            using var shader = SKShader.CreateRadialGradient(
                r.Mid(),
                r.MidX,
                [open, open, SKColors.White],
                [0, (1 - softness / 2) / ExtentOf(softness), (1 + softness / 2) / ExtentOf(softness)],
                SKShaderTileMode.Clamp
            );
            using var paint = new SKPaint { Shader = shader };
            canvas.DrawRect(r, paint);
        });
}
