using Engine.Graphics;

namespace Core.Animators;

/// <summary>Applies the animated opacity to an interface element and to level sprites.</summary>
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
