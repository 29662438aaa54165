namespace Engine.Graphics;

/// <summary>A veil with a soft round hole, through which the pointer reaches what lies below.</summary>
public sealed class UIHole(Action? clicked = null) : UIVeil(clicked)
{
    /// <summary>The edge is baked in this many degrees of softness, so that animating it bakes few sprites.</summary>
    const int SmoothSteps = 12;

    static readonly Sprite Plain = BackdropArt.Plain;
    static readonly Sprite[] Edges =
    [
        .. Enumerable.Range(0, SmoothSteps + 1).Select(step => new Sprite(BackdropArt.Hole(SoftnessOf(step)))),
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
        var side = 2 * Radius * BackdropArt.HoleExtent(SoftnessOf(step));
        var corner = new Vector2(Center.X, Size.Y - Center.Y) - new Vector2(side / 2);
        painter.Draw(Edges[step], corner, new(side), color);
        painter.Draw(Plain, Vector2.Zero, new(Size.X, corner.Y), color);
        painter.Draw(Plain, new(0, corner.Y + side), new(Size.X, Size.Y - corner.Y - side), color);
        painter.Draw(Plain, new(0, corner.Y), new(corner.X, side), color);
        painter.Draw(Plain, new(corner.X + side, corner.Y), new(Size.X - corner.X - side, side), color);
    }

    static float SoftnessOf(int step) => Math.Max(0.01f, step / (float)SmoothSteps);
}
