using System.Numerics;
using Engine.Graphics;
using Game.Meta.Gifts;
using Kernel.View;

namespace Game.Meta.RewardBox;

/// <param name="RemoveDelay">The seconds for which the effect stays at its target.</param>
sealed record RewardBoxEffectContext(
    Vector3 SourcePosition,
    Vector3 TargetPosition,
    float Duration,
    float RemoveDelay,
    Func<float, float> Easing
) : IEffectContext;

/// <summary>A parcel that flies from a cleared container to the middle of the level, and trails sparks.</summary>
sealed class RewardTrailEffect : EffectView, IInitializableEffectView
{
    const int Sparks = 12;

    /// <summary>The share of the flight by which each spark lags behind the one before.</summary>
    const float Lag = 0.035f;

    static readonly Sprite Parcel = GiftArt.Parcel(Theme.Stop),
        Spark = new(ParticleArt.Spark),
        Glow = new(ParticleArt.Glow);

    RewardBoxEffectContext? _context;
    float _progress;

    public void Initialize(IEffectContext context) => _context = context as RewardBoxEffectContext;

    public override async Task Play()
    {
        if (_context is not { } flight)
            return;
        var loop = Object.Scene!.Loop;
        var start = loop.Frame.UnscaledTime;
        // Unscaled, because the box's window pauses the level.
        await loop.Until(Move, Object.DestroyToken);

        bool Move()
        {
            var seconds = (float)(loop.Frame.UnscaledTime - start);
            _progress = seconds / flight.Duration;
            Object.Position = PositionAt(_progress);
            return seconds >= flight.Duration + flight.RemoveDelay;
        }
    }

    protected override void Added() => DrawnPart.AddTo(Object, 0, Draw);

    Vector3 PositionAt(float progress) =>
        Vector3.Lerp(
            _context!.SourcePosition,
            _context.TargetPosition,
            Math.Clamp(_context.Easing(Math.Clamp(progress, 0, 1)), 0, 1)
        );

    void Draw(Painter painter)
    {
        if (_context == null)
            return;
        for (var i = Sparks; i > 0; i--)
        {
            var offset = (PositionAt(_progress - i * Lag) - PositionAt(_progress)) / LevelScene.UnitSize;
            var at = new Vector2(offset.X, -offset.Y);
            var strength = 1 - (float)i / (Sparks + 1);
            var size = new Vector2(80 + 200 * strength);
            painter.Draw(Glow, at - size / 2, size, Theme.Gold.Tint.Alpha(strength).ToColor());
            painter.Draw(
                Spark,
                at + 50 * new Vector2(MathF.Sin(i * 2.4f), MathF.Cos(i * 2.4f)) - size / 6,
                size / 3,
                Color.White
            );
        }
        var parcel = new Vector2(120 + 180 * Math.Min(1, _progress));
        painter.Draw(Parcel, -parcel / 2, parcel);
    }
}
