using Kernel.Blocks;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>Undoes the cause of a loss with a booster's move, at no cost. The level goes on where it stopped.</summary>
public abstract class BaseReviveController : IReviveController
{
    [Inject]
    protected readonly LevelModel LevelModel = null!;

    [Inject]
    protected readonly ViewManager ViewManager = null!;

    [Inject]
    protected readonly GameplayTimeManager TimeManager = null!;

    [Inject]
    protected readonly IFeatureProcessor FeatureProcessor = null!;

    public bool IsReviveProcess { get; private set; }

    public virtual void Revive()
    {
        var locked = LevelModel.Locked;
        LevelModel.IsBlockedUserInput = false;
        TimeManager.Revive();
        IsReviveProcess = true;
        ResetBombs();
        ViewManager.ResetAlertMode();
        if (TryHandleCustomRevive(locked))
        {
            IsReviveProcess = false;
            return;
        }
        Unlock();
        LevelModel.CheckLevelState();
    }

    /// <summary>Lets a game mode revive its own kinds of loss. Returns whether it did.</summary>
    protected virtual bool TryHandleCustomRevive(LockedValue lockState) => false;

    void Unlock()
    {
        IsReviveProcess = false;
        LevelModel.ChangeLockedState(LockedValue.None, withNotifier: false);
    }

    void ResetBombs()
    {
        foreach (var feature in LevelModel.AllFeatures)
        {
            if (feature is BlockColorModel { Shape: BlockShape.BombCylinder } debris)
                debris.SetShapeAlias(BlockShape.Cylinder);
            if (feature is not BombColorModel bomb)
                continue;
            bomb.ResetTimer();
            if (ViewManager.TryGetView(bomb, out var view))
                view.UpdateView();
        }
    }
}

/// <inheritdoc/>
public sealed class ReviveController : BaseReviveController;
