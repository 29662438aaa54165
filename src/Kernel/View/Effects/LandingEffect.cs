using System.Numerics;
using Engine.Graphics;
using Kernel.Art;

namespace Kernel.View;

/// <summary>A ring and sparks in the color of a block that has landed.</summary>
public sealed class LandingEffect : EffectView, IDrawn
{
    const float Seconds = 0.4f,
        BlockEdge = 42;
    const int Sparks = 8;

    static readonly Sprite Ring = new(ParticleArt.Ring),
        Spark = new(ParticleArt.Spark);

    readonly Particles _sparks = new(Spark, Sparks);
    float _progress = 1;
    Color _tint;

    public BlockColorPalette Color { get; set; } = BlockColorPalette.Hidden;

    public override Task Play()
    {
        // Limit the lightness so that the effect shows on dark and light backgrounds.
        _tint = Color.Tone.Tint.At(Math.Clamp(Color.Tone.Tint.Lightness(), 0.68f, 0.86f)).ToColor();
        for (var i = 0; i < Sparks; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + Random.NextSingle()) / Sparks);
            var way = new Vector2(cos, sin);
            _sparks.Add(
                new()
                {
                    Position = way * BlockEdge,
                    Velocity = way * (120 + 120 * Random.NextSingle()),
                    Size = 26 + 16 * Random.NextSingle(),
                    Spin = 360,
                    Seconds = Seconds * (0.7f + 0.3f * Random.NextSingle()),
                    Color = _tint,
                }
            );
        }
        return Object.Scene!.Loop.Tweens.Start(new Tween(Seconds, t => _progress = t, Ease.OutQuad)).Ended.AsTask();
    }

    public void Draw(Painter painter)
    {
        var size = Ring.Size * (0.75f + 0.75f * _progress);
        if (_progress < 1)
            painter.Draw(Ring, -size / 2, size, _tint.Fade(1 - _progress));
    }

    protected override void Added() => Object.Add(_sparks);
}
