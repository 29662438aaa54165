using Game.Core;
using Game.FeatureUnlock;

namespace Editor.Preview;

/// <summary>The request to play an edited level.</summary>
sealed class EditorGameParams(LevelServerData data) : GameParams(-1, "admin")
{
    public LevelServerData Data => data;
    public override bool IsEmpty => false;

    /// <summary>Returns the level of the running play test, or <c>null</c> if there is none.</summary>
    public static LevelServerData? LevelOf(IGameStateHolder holder) =>
        holder.Params is CoreStateParams { GameParams: EditorGameParams request } ? request.Data : null;

    public Task Enter(IGameStateManager states) =>
        states.Enter<CorePreviewState, DefaultTransition>(new CoreStateParams(this));
}

/// <summary>Gives the saved game what a play test needs, and starts it.</summary>
sealed class PlayTestStarter(
    LevelEditorSettings settings,
    IProfileManager profile,
    ItemManager items,
    IGameStateManager states,
    DependencyContainer services
)
{
    public void Start(string levelText, string metaText, bool hasUnsavedChanges)
    {
        var current = services.Get<ILevelSource>().CurrentLevel ?? LevelServerData.CreateEmpty();
        ApplyResourcesForLevel();
        new EditorGameParams(current with { Data = levelText, Meta = metaText, HasUnsavedChanges = hasUnsavedChanges })
            .Enter(states)
            .Forget();
    }

    void ApplyResourcesForLevel()
    {
        var unlocks = profile.Get<FeatureUnlockProfile>();
        foreach (
            var booster in (ItemReference[])[settings.AutoFillItem, settings.StorageItem, settings.ConveyorSlotItem]
        )
            if (booster.AssetGUID is { Length: > 0 } id && !unlocks.IsUnlocked(id))
                unlocks.Unlock(id);
        foreach (var pack in settings.InitBalance)
            if (pack.Amount - items.CountOf(pack.Reference) is not 0 and var missing)
                items.Apply(
                    new Transaction(TransactionType.Game, new ConsumablePack(pack.Reference, missing), "admin")
                );
    }
}
