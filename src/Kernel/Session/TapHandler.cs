using System.Numerics;
using Kernel.Animations;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Restrictions;
using Kernel.View;

namespace Kernel.Session;

/// <summary>Turns the player's taps into moves, and gives feedback for taps that are refused.</summary>
public sealed class TapHandler(
    LevelModel level,
    ViewManager views,
    IFeatureProcessor processor,
    RestrictionsController restrictions
)
{
    AnimationsGraph Graph => views.Animations.AnimationsGraph;

    /// <summary>Returns whether a tap on the slot would be accepted now.</summary>
    public bool CanTap(IExtractSlot slot) => slot.CanExtract && !level.FastMode && !IsBusy(slot);

    /// <summary>Returns false if nothing moves. A slot in a busy container gives no feedback.</summary>
    public bool Tap(IExtractSlot slot, Vector3 hitPoint)
    {
        if (IsBusy(slot))
            return false;
        if (CanTap(slot) && IsAllowed(slot) && processor.Process(slot.Extract(hitPoint)))
        {
            views.Sounds.Play(SoundType.TapActive);
            views.PlayHaptic(HapticType.Selection);
            return true;
        }
        Refuse(slot.GridContainer);
        return false;
    }

    [Inject]
    void Listen() =>
        views.Pressed += (model, at) =>
        {
            if (model is IExtractSlot slot)
                Tap(slot, at);
        };

    bool IsBusy(IExtractSlot slot) =>
        level.IsBlockedUserInput || Graph.IsLocked(slot) || Graph.IsLocked(slot.GridContainer);

    bool IsAllowed(IExtractSlot slot) =>
        restrictions.IsAvailable(new SlotRestrictionModel(slot))
        && restrictions.IsAvailable(new BlockRestrictionModel((IBlockColorFeature)slot.Block!));

    /// <summary>Shakes the container's blocks.</summary>
    void Refuse(IGridContainer container)
    {
        if (container is ContainerModel { IsActive: false } or IInsertContainer { IsReady: true })
            return;
        views.Sounds.Play(SoundType.TapBlocked);
        views.PlayHaptic(HapticType.WrongImpact);
        using var builder = views.Animations.GetBuilder();
        var shakes = builder.AddGroup("ShakeFeaturesGroup");
        foreach (var slot in container.GetAllSlots())
            if (slot.Block is { } block && !Graph.IsLocked(block))
                shakes.Add($"Shake {block.ID}", new FeatureShakeAnim(block));
    }
}
