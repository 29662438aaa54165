using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json;

namespace Game.Meta.Collections;

sealed class MetaCollectionsTutorialConfig : TutorialScriptConfig<TutorialMetaCollectionsConfig>
{
    [JsonProperty("_step3HintForNewPlayer")]
    public string HintForNewPlayer { get; init; } = "";

    [JsonProperty("_step3HintForOldPlayer")]
    public string HintForOldPlayer { get; init; } = "";
}

/// <summary>Keeps the album closed until the tutorial has pointed at it, unless tutorials are switched off.</summary>
sealed class MetaCollectionsTutorialMarker(IProfileManager profiles, TutorialSwitch tutorials)
    : IMetaCollectionsTutorial
{
    public const string Name = "TutorialMetaCollectionsConfig";

    public bool IsCompleted => !tutorials.IsEnabled || profiles.Get<TutorialProfile>().HasMarker(Name);
}

/// <summary>Leads the player to the album after the first item, and shows the collection that is being gathered.</summary>
sealed class TutorialMetaCollectionsConfig(
    MetaCollectionsManager collections,
    AdvisorController advisors,
    WindowManager windows,
    UITutorialLocker locker,
    EventDispatcher dispatcher
) : MetaTutorial<MetaCollectionsTutorialConfig>
{
    public const string MenuID = "switch_menu";

    bool _isAlbumOpening;
    bool _isLocking;

    protected override bool CanRun => collections.IsTutorialUnlock;

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [new(PointAtTab, "Step1", Passive: true), new(PointAtRow, "Step2", Passive: true)];

    protected override void OnTrigger()
    {
        _isLocking = true;
        locker.SetLock(LockMessage);
        RegisterBackButtonListener();
    }

    protected override void OnDisposed()
    {
        if (_isLocking)
            locker.Unlock();
    }

    async Task PointAtTab(CancellationToken ct)
    {
        dispatcher.Dispatch(new MetaCollectionsEvent(MetaCollectionsEvent.TUTORIAL_START));
        TrackStep("hard_metacollection_01_01");
        var arrow = advisors.Show(new ArrowAdvisorModel(MetaCollectionsQueueAction.ButtonAnchor, 0, follow: true, 1));
        using (new Disposable(arrow.Destroy))
        using (ShowVeil(MenuID))
        {
            _isAlbumOpening = false;
            TutorialProfile.AddMarker(MetaCollectionsTutorialMarker.Name);
            await Loop.Until(() => _isAlbumOpening, ct);
        }
        TrackStep("hard_metacollection_01_02");
        await Loop.Until(() => windows.IsShowCompleted(nameof(MetaCollectionsWindow)), ct);
        var info = collections.ShowInfoWindow();
        await Loop.Until(() => info.HideCompletion.IsDone && !TutorialVeilController.IsAnyShown, ct);
    }

    async Task PointAtRow(CancellationToken ct)
    {
        TrackStep("soft_metacollection_02_01");
        var id = collections.GetActiveCollectionId();
        using var veil = ShowVeil(id == null ? [] : [id]);
        var hint = id == "Collection_1" ? Config.HintForNewPlayer : Config.HintForOldPlayer;
        await TextHintStep(hint, [], TutorialNoticePlace.Bottom, WaitVeilClick(ct));
    }

    [EventHandler(MetaCollectionsEvent.META_COLLECTIONS_WINDOW_OPENED)]
    void OnCollectionsOpen() => _isAlbumOpening = true;
}
