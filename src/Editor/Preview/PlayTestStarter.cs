using Game.Core;
using Game.FeatureUnlock;

namespace Editor.Preview;

/// <summary>The request to play an edited level.</summary>
/// <param name="editor">How the editor opens afterwards. Its level still has what the played one lacks.</param>
sealed class EditorGameParams(LevelServerData data, LevelEditorStateParams editor) : GameParams(-1, "admin")
{
    public LevelServerData Data => data;
    public LevelEditorStateParams Editor => editor;
    public override bool IsEmpty => false;

    /// <summary>Returns the request of the running play test, or <c>null</c> if there is none.</summary>
    public static EditorGameParams? Of(IGameStateHolder holder) =>
        (holder.Params as CoreStateParams)?.GameParams as EditorGameParams;

    public Task Enter(IGameStateManager states) =>
        states.Enter<CorePreviewState, DefaultTransition>(new CoreStateParams(this));
}

/// <summary>Gives the saved game what a play test needs, and starts it.</summary>
sealed class PlayTestStarter(
    LevelEditorSettings settings,
    IProfileManager profile,
    ItemManager items,
    IGameStateManager states
)
{
    /// <param name="playedText">The edited level without what is unfinished.</param>
    public void Start(string playedText, LevelServerData edited, EditorCameraView view)
    {
        ApplyResourcesForLevel();
        new EditorGameParams(edited with { Data = playedText }, new(edited, view)).Enter(states).Forget();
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
