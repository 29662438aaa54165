using Engine.Graphics;
using Kernel.Level;

namespace Kernel.View;

/// <summary>A red glow along the edges of the view that pulses while any alert marker is active.</summary>
public sealed class RedFrameAlert : Element, IDrawn
{
    const float FadeSeconds = 0.25f,
        Reach = 130;

    static readonly Sprite Glow = new Recipe(
        "alert.frame",
        new(2 * Reach + 40, 2 * Reach + 40),
        0,
        Reach,
        (canvas, r) =>
        {
            using var frame = Shapes.Cut(Shapes.Box(r.Grown(Reach), 1), Shapes.Box(r.Grown(-24), 70));
            canvas.Soft(frame, Theme.Stop.Tint, 30);
        },
        Detail: 0.25f
    );

    readonly HashSet<string> _markers = [];
    float _strength,
        _time;

    public bool IsAlert => _markers.Count > 0;

    public void Draw(Painter painter)
    {
        if (_strength > 0)
            painter.DrawNineSlice(
                Glow,
                Size,
                Color.White.Fade(_strength * (0.75f + 0.25f * MathF.Cos(_time * MathF.Tau)))
            );
    }

    protected override void Update(float dt)
    {
        _strength = Math.Clamp(_strength + (IsAlert ? dt : -dt) / FadeSeconds, 0, 1);
        _time = _strength > 0 ? _time + dt : 0;
    }

    [EventHandler(RedFrameEvent.ACTIVATE)]
    void Activate(string? marker)
    {
        if (!string.IsNullOrEmpty(marker))
            _markers.Add(marker);
    }

    [EventHandler(RedFrameEvent.DEACTIVATE)]
    void Deactivate(string? marker) => _markers.Remove(marker ?? "");

    [EventHandler(RedFrameEvent.RESET)]
    void Reset() => _markers.Clear();
}
