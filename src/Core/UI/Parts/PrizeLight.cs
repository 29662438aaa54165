using System.Numerics;
using Engine.Graphics;

namespace Core.UI;

/// <summary>The slowly turning rays behind a prize. They fill the element.</summary>
public sealed class PrizeLight : Element, IDrawn
{
    const float TurnSeconds = 40;

    static readonly Sprite Rays = ParticleArt.Rays;

    static readonly Sprite Halo = ParticleArt.Halo;

    public Color Tint { get; set; } = Toy.Cream.Tint.ToColor();

    /// <summary>The color of the glow behind the rays, which keeps them from turning gray on a dark veil.</summary>
    public Color HaloTint { get; set; } = Toy.Lilac.Tint.ToColor();

    public void Draw(Painter painter)
    {
        var turns = (float)(Object.Scene!.Loop.Frame.UnscaledTime / TurnSeconds % 1);
        painter.Draw(Halo, Vector2.Zero, Size, HaloTint);
        painter.At = Matrix3x2.CreateRotation(turns * MathF.Tau, Size / 2) * painter.At;
        painter.Draw(Rays, Vector2.Zero, Size, Tint);
    }
}
