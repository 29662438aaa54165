using Game.Meta.LiveOps;
using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json;

namespace Game.Events.Flasks;

sealed class FlasksStartTutorialConfig : TutorialScriptConfig<FlasksStartTutorial>
{
    /// <summary>The least balance that the player has when the tutorial starts. It must pay for a whole shelf.</summary>
    [JsonProperty("_initialCurrency")]
    public int InitialCurrency { get; init; } = 5;
}

/// <summary>Leads through one shelf, whose first flask is right and whose others are wrong, and then to the prizes.</summary>
sealed class FlasksStartTutorial(
    DependencyContainer services,
    FlasksManager manager,
    AdvisorController advisors,
    UITutorialLocker locker,
    WindowManager windows
) : MetaTutorial<FlasksStartTutorialConfig>
{
    const string LockReason = "alert.locked",
        FirstRow = "flask_rewards_first";
    const float PlacementPause = 0.3f;

    /// <summary>The flask at which the last step points.</summary>
    const int NextFlask = 2;

    FlasksModel _flasks = null!;
    FlasksMainWindow _window = null!;
    CancellationToken _windowLifetime;
    int _placed;

    protected override bool CanRun =>
        windows.IsShowCompleted(nameof(FlasksMainWindow))
        && manager.Model?.CurrentStage is { Index: 0, IsComplete: false, Entries.Length: > NextFlask and var count }
        && count <= Config.InitialCurrency;

    protected override float HeaderHeight => EventHeader.Height;

    List<FlasksShelfSegmentView> Segments => [.. _window.GetShelfView(0).SegmentViews];
    List<FlasksEntryView> Pool => [.. _window.EntriesListView.ActiveInstances<FlasksEntryView>()];

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [
            Step(PlaceFlasks, "Step1_2_3"),
            Step(ExplainShelf, "Step4_5"),
            Step(OpenPrizes, "Step6"),
            Step(ShowFirstPrize, "Step7"),
            Step(ExplainCounter, "Step8"),
            Step(HandOver, "Step9"),
        ];

    protected override void OnRun(CancellationToken ct)
    {
        _flasks = manager.Model!;
        _window = Loop.Scene.Root.Find<FlasksMainWindow>()!;
        _windowLifetime = _window.Lifetime;
        _window.IsGuided = true;
        // An earlier run may have been cut short in the middle of the shelf.
        _flasks.ForceStage(0);
        // Levels won since the start may have paid more than that, which stays the player's.
        var missing = Math.Max(0, Config.InitialCurrency - _flasks.GetCurrencyAmount());
        _flasks.RefillCurrency(TransactionSource.INITIAL, missing);
    }

    protected override void OnCompleted() => TutorialProfile.AddMarker(FlasksManager.TutorialMarker);

    protected override void OnDisposed()
    {
        if (_window != null && !_windowLifetime.IsCancellationRequested)
            _window.IsGuided = _window.PreventShelfCompletion = false;
    }

    static string ShelfID(int index) => $"flask_main_shelf_{index}";

    static string BucketID(int index) => $"flask_main_bucket_{index}";

    /// <summary>Makes a step end with the main window.</summary>
    TutorialStepData Step(Func<CancellationToken, Task> method, string key) =>
        new(
            async ct =>
            {
                using var linked = CancellationTokenSource.CreateLinkedTokenSource(ct, _windowLifetime);
                linked.Token.ThrowIfCancellationRequested();
                await method(linked.Token);
            },
            key,
            Passive: true
        );

    async Task PlaceFlasks(CancellationToken ct)
    {
        using var placing = Lock(FlasksShelfSegmentView.TutorialTarget);
        _window.PreventShelfCompletion = true;
        var pool = Pool;
        List<string> lifted = [FlasksMainWindow.CounterElement];
        lifted.AddRange(Segments.Select((segment, i) => AddDisplayElement(segment, ShelfID(i))));
        foreach (var (i, flask) in pool.Index())
        {
            flask.TutorialKey = AddDisplayElement(flask, BucketID(i));
            lifted.Add(flask.TutorialKey);
            if (flask.Object.Get<Anchor>() == null)
                services.Inject(flask.Object.Add(new Anchor(flask.TutorialKey)));
        }
        using var veil = await Veil(lifted, tapToContinue: false, ct);
        for (var i = 0; i < pool.Count; i++)
            await PlaceFlask(i, ct);
        TrackStep("hard_magicflasks_03_01");
        VeilModel!.TapToContinue = true;
        await Hint(_flasks.Visual.Step3Hint, WaitAnyTap(ct));
    }

    async Task PlaceFlask(int index, CancellationToken ct)
    {
        using var only = Lock(BucketID(index));
        using (Point(BucketID(index)))
        {
            var placed = Loop.Until(() => _placed > index, ct);
            TrackStep(index == 0 ? "hard_magicflasks_01_01" : $"hard_magicflasks_02_0{index}");
            await (index == 0 ? Hint(_flasks.Visual.Step1Hint, placed) : placed);
        }
        await Loop.Delay(PlacementPause, ct);
    }

    async Task ExplainShelf(CancellationToken ct)
    {
        using var locked = Lock();
        var segments = Segments;
        await Explain(0, 1, "soft_magicflasks_04_01", _flasks.Visual.Step4Hint);
        await Explain(1, segments.Count - 1, "soft_magicflasks_05_01", _flasks.Visual.Step5Hint);
        _window.PreventShelfCompletion = false;
        _window.ReturnShelf();
        // The chest takes no clicks until the flasks are back.
        await Loop.Until(() => !_window.IsInAnimation, ct);

        async Task Explain(int first, int count, string analyticsId, string hint)
        {
            using var veil = await Veil([.. Enumerable.Range(first, count).Select(ShelfID)], tapToContinue: true, ct);
            segments.GetRange(first, count).ForEach(segment => segment.SetMark(segment.Entry.State));
            TrackStep(analyticsId);
            await Hint(hint, WaitAnyTap(ct));
        }
    }

    async Task OpenPrizes(CancellationToken ct)
    {
        const string Chest = FlasksStageProgressView.RewardAnchor;
        using var only = Lock(Chest);
        using (await Veil([Chest], tapToContinue: false, ct))
        using (Point(Chest))
        {
            TrackStep("hard_magicflasks_06_01");
            await Hint(
                _flasks.Visual.Step6Hint,
                Loop.Until(() => windows.IsShowInitiated(nameof(FlasksRewardsWindow)), ct)
            );
            TrackStep("hard_magicflasks_06_02");
        }
        await Loop.Until(() => windows.IsShowCompleted(nameof(FlasksRewardsWindow)), ct);
    }

    async Task ShowFirstPrize(CancellationToken ct)
    {
        using var locked = Lock();
        var prizes = Loop.Scene.Root.Find<FlasksRewardsWindow>()!;
        prizes.ScrollView.IsLocked = true;
        AddDisplayElement(prizes.StagesListView.ActiveInstances().First(), FirstRow);
        using var veil = await Veil([FirstRow], tapToContinue: true, ct);
        TrackStep("soft_magicflasks_07_01");
        await WaitAnyTap(ct);
        prizes.ScrollView.IsLocked = false;
        prizes.Hide().Forget();
    }

    async Task ExplainCounter(CancellationToken ct)
    {
        using var locked = Lock();
        using var veil = await Veil([FlasksMainWindow.CounterElement], tapToContinue: false, ct);
        TrackStep("soft_magicflasks_08_01");
        await Hint(_flasks.Visual.Step8Hint, WaitAnyTap(ct));
    }

    async Task HandOver(CancellationToken ct)
    {
        using var hand = Point(BucketID(NextFlask));
        TrackStep("soft_magicflasks_09_01");
        await WaitAnyTap(ct);
    }

    Task Hint(string key, Task task) => TextHintStep(key, [], TutorialNoticePlace.Top, task);

    Disposable Lock(string? target = null)
    {
        locker.AddLock(LockReason, target);
        return new(() => locker.RemoveLock(LockReason, target));
    }

    Disposable Point(string anchor)
    {
        var hand = advisors.Show(new HandAdvisorModel(anchor) { OverrideSorting = true });
        return new(hand.Destroy);
    }

    async Task<Disposable> Veil(IReadOnlyList<string> lifted, bool tapToContinue, CancellationToken ct)
    {
        await Loop.Until(() => VeilModel is null or { IsDestroyed: true }, ct);
        var veil = VeilModel = TutorialVeilController.Show(new TutorialVeilModel(lifted, tapToContinue));
        return new(() => TutorialVeilController.Hide(veil));
    }

    string AddDisplayElement(Element element, string id)
    {
        if (element.Object.Get<TutorialVeilDisplayElement>() is { } existing)
            existing.SetId(id);
        else
            services.Inject(element.Object.Add(new TutorialVeilDisplayElement(id)));
        return id;
    }

    [EventHandler(FlasksActionEvent.ENTRY_PLACED)]
    void OnEntryPlaced()
    {
        if (IsRunning)
            _placed++;
    }
}
