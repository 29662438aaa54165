using Core.Animators;
using Engine.Graphics;

namespace Core.Fly;

/// <summary>A flying copy of an item's icon.</summary>
public class ProjectileItemView : UIBase
{
    readonly Picture _image = new();

    protected virtual float Side => 104;

    public Task Initialize(IPack pack, CancellationToken ct = default)
    {
        _image.ShowPack(pack, PackDisplay.DefaultSpriteID);
        return Task.CompletedTask;
    }

    protected override Element Build()
    {
        Place = Place.Center(Side, Side);
        IgnoresPointer = true;
        Object.Add(new FlyItemUI(_image.Object, Object.Add(new LerpAnimatorAlphaComponent(this))));
        return _image;
    }
}

/// <summary>A larger projectile, for items of which only a few copies fly.</summary>
public sealed class LargeProjectileItemView : ProjectileItemView
{
    protected override float Side => 160;
}
