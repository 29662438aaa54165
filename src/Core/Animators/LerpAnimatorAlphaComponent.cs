using Engine.Graphics;

namespace Core.Animators;

/// <summary>Fades a part of the interface, and pictures that are no part of it.</summary>
public sealed class LerpAnimatorAlphaComponent(Element? group = null, params IReadOnlyList<SpriteView> sprites)
    : Component,
        ILerpAnimatorAlpha
{
    public void SetAlpha(float value)
    {
        if (group != null)
            group.Alpha = value;
        foreach (var sprite in sprites)
            if (!sprite.IsDestroyed)
                sprite.Tint = sprite.Tint with { A = (byte)Math.Round(Math.Clamp(value, 0, 1) * 255) };
    }
}
