using Core.Animators;
using Engine.Graphics;
using Kernel.View;

namespace Game.Boosters.UI;

/// <summary>The icon that flies from the button to the unloader when slots are added to the conveyor.</summary>
sealed class ConveyorSlotProjectile : Element
{
    public const string Animation = "ConveyorSlot";

    public ConveyorSlotProjectile()
    {
        Place = Place.Center(140, 140);
        IgnoresPointer = true;
        Add(new Picture(IconArt.MoreBelt));
    }

    public static async Task Launch(ViewManager views, IFlySystem fly, ItemReference item)
    {
        if (
            AnchorManager.GetAnchor(item.AssetGUID) is not { } button
            || AnchorManager.GetAnchor(ConveyorUnloaderView.AnchorID) is not { } unloader
            || views.CreateObject<ConveyorSlotProjectile>() is not { Object: var projectile }
        )
            return;
        try
        {
            await fly.Play(
                projectile,
                new AnimationTargetTransform(button, realPosition: true),
                new AnimationTargetFunc(() => new(views.WorldToUIPos(unloader.WorldPosition()), 0)),
                Animation
            );
        }
        finally
        {
            projectile.Destroy();
        }
    }
}
