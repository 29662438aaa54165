using Engine.Graphics;

namespace Core.Animators;

/// <summary>Applies the animated opacity to an interface element and to level sprites.</summary>
public sealed class LerpAnimatorAlphaComponent(Element? group = null, params IReadOnlyList<SpriteView> sprites)
    : Component,
        ILerpAnimatorAlpha
{
    const float DepthPerOrder = 0.001f;

    public void SetAlpha(float value)
    {
        if (group != null)
            group.Alpha = value;
        foreach (var sprite in sprites)
            if (!sprite.IsDestroyed)
                sprite.SetFade(value);
    }

    /// <summary>Sets the drawing order. Higher values are drawn in front.</summary>
    public void SetOrder(int order)
    {
        group?.Sorting = order;
        foreach (var sprite in sprites)
            sprite.Object.Position = sprite.Object.Position with { Z = -order * DepthPerOrder };
    }
}
