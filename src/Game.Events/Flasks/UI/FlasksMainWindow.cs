using System.Numerics;
using Engine.Graphics;
using Game.Economy.Offers;
using Game.Items;
using Game.Meta.LiveOps;
using Game.Tutorials.UI;
using static Game.Events.Flasks.FlasksShelfSegmentState;

namespace Game.Events.Flasks;

sealed class FlasksMainWindowModel(FlasksModel flasks, string source) : EventTabWindowModel(flasks.Visual.Main)
{
    public FlasksModel FlasksModel => flasks;
    public string Source => source;
}

/// <summary>The puzzle. Each move changes the records at once; the window then replays the difference.</summary>
sealed class FlasksMainWindow : ReplayWindow<FlasksMainWindowModel>
{
    public const string CounterElement = "flask_main_counter_widget";

    const float Seam = 760,
        MoveSeconds = 0.16f,
        CheckDelay = 0.3f,
        NextShelfDelay = 0.2f,
        TrailSpawnDelay = 0.2f,
        TrailSeconds = 0.7f;

    static readonly AudioReference PlaceSound = new("sounds/clink"),
        RightSound = new("sounds/right"),
        WrongSound = new("sounds/blot"),
        StageSound = new("sounds/pour");

    [Inject]
    readonly DependencyContainer _services = null!;

    [Inject]
    readonly OfferManager _offers = null!;

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly FlasksArtView _art = new();
    readonly FlasksTrails _trails = new();
    readonly FlasksCurrentStageRewardView _stageReward = new() { Place = EventFrame.At(912, 640, 270, 206) };
    readonly FlasksShelvesListView _shelves = new() { Place = Place.Fill(20, 104, 20, 372) };
    FlasksStageProgressView _progress = null!;
    FlasksItemWidgetView? _counter;

    /// <summary>The last of the moves being replayed. Each waits for the one before.</summary>
    Task _lastMove = Task.CompletedTask;

    /// <summary>The outcome of a shelf that was found full, until the window has opened and can replay it.</summary>
    FlasksOutcome? _found;

    public FlasksEntriesListView EntriesListView { get; } = new();

    /// <summary>Whether a full shelf is only marked, and waits for <see cref="ReturnShelf"/>.</summary>
    public bool PreventShelfCompletion { get; set; }

    /// <summary>Whether a tutorial keeps the player from closing the window.</summary>
    public bool IsGuided { get; set; }

    protected override IReadOnlyDictionary<string, WidgetState> Widgets => CounterStates.Covered;

    FlasksModel Flasks => Model.FlasksModel;

    public FlasksShelfView GetShelfView(int shelfIndex) => _shelves.GetShelfView(shelfIndex);

    /// <summary>Resolves the shelf in play if it is full, and replays the outcome.</summary>
    public void ReturnShelf()
    {
        if (Flasks.ResolveShelf() is { } outcome)
            PlayNext(ct => Show(outcome, ct));
    }

    protected override UIContainer Build()
    {
        _progress = new(UnlessHeld(OnRewardClick)) { Place = Place.At(0.5f, 1, 920, 120, 0, 22) };
        var pool = new Slice(EventArt.Basin(EventLook.Flasks)) { Place = Place.At(0.5f, 0, 1010, 216, 0, 146) };
        pool.Add(EntriesListView);
        var frame = new EventFrame(
            EventLook.Flasks,
            "magicflasks.title",
            FlasksArt.Attic,
            Seam,
            Toy.Mint,
            hasFoot: false
        )
        {
            _shelves,
            pool,
            _progress,
            _trails,
        };
        var moon = new Picture(FlasksArt.Moon) { Place = EventFrame.At(126, 350) };
        frame.Stage.Add([new LeftToRight { moon }, _art, _stageReward]);
        frame.StageSpan = (40, 1080);
        frame.Header.InfoClicked = UnlessHeld(OnInfoClick);
        return frame;
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        _lastMove = Task.CompletedTask;
        PreventShelfCompletion = IsGuided = false;
        await base.ShowInitiation(ct);
        var flasks = Flasks;
        Frame.Header.Countdown.Start(() => flasks.Countdown);
        ShowCounter(flasks.CurrencyReference);
        ShowRecords();
        _found = flasks.ResolveShelf();
    }

    protected override Task Replay(CancellationToken ct)
    {
        if (_found is { } outcome)
            PlayNext(ct => Show(outcome, ct));
        else if (Flasks.IsRestartDue)
            return Flasks.Restart(Model.CancellationToken);
        return Task.CompletedTask;
    }

    protected override void Restore() => ShowRecords();

    protected override void ClosedByUser()
    {
        if (!IsGuided)
            base.ClosedByUser();
    }

    void ShowCounter(ItemReference currency)
    {
        if (_counter?.Item == currency)
            return;
        _counter?.Object.Destroy();
        _counter = new(currency) { Place = Place.At(0.5f, 0, y: 28) };
        _counter.Object.Add(new TutorialVeilDisplayElement(CounterElement));
        Frame.Add(_counter);
        _services.InjectTree(_counter.Object);
    }

    [EventHandler(FlasksActionEvent.FORCE_REFRESH)]
    void ShowRecords()
    {
        if (Flasks.CurrentStage == null)
            return;
        _progress.ForceUpdate(Flasks.SolvedStages, Flasks.Stages.Count);
        _art.Show(Flasks.SolvedStages, Flasks.Stages.Count);
        _stageReward.Show(Flasks);
        _shelves.Alpha = 1;
        ShowStage();
    }

    void ShowStage()
    {
        var stage = Flasks.CurrentStage!;
        _shelves.Show(stage, OnShelfSelected);
        EntriesListView
            .Spawn([.. stage.Entries.Select((entry, i) => new FlasksEntryViewModel(entry, i, OnFlaskSelected))])
            .Forget();
    }

    void OnInfoClick()
    {
        if (!_locker.Check())
            Flasks.ShowInfoWindow().Forget();
    }

    void OnRewardClick()
    {
        if (!_locker.Check(FlasksStageProgressView.RewardAnchor))
            Flasks.ShowRewardsWindow().Forget();
    }

    void OnFlaskSelected(FlasksEntryView flask)
    {
        if (IsInAnimation)
            return;
        if (!Flasks.CheckCurrency(1))
        {
            OfferCurrency();
            return;
        }
        if (Flasks.Place(flask.Model.Index) is not (>= 0 and var index))
            return;
        var segment = GetShelfView(0).SegmentViews.ElementAt(index);
        PlayNext(ct => MoveToShelf(flask, segment, ct));
        if (!PreventShelfCompletion)
            ReturnShelf();
        else
            Flasks.CheckShelf();
    }

    void OnShelfSelected(FlasksShelfSegmentView segment)
    {
        if (_locker.Check() || !Flasks.TakeBack(segment.Entry))
            return;
        PlayNext(ct =>
        {
            _audio.PlaySound(PlaceSound);
            segment.SetState(Default, immediate: true);
            return MoveToPool(segment, ct);
        });
    }

    void OfferCurrency()
    {
        if (_offers.TryProduce(FlasksOfferContext.FlasksNotEnoughResource))
            return;
        _counter!.Highlight();
        Flasks.ShowNotice("magicflasks.main.noflasks1");
    }

    void PlayNext(Func<CancellationToken, Task> move)
    {
        var previous = _lastMove;
        _lastMove = Play(async ct =>
        {
            using var held = Hold();
            await previous;
            ct.ThrowIfCancellationRequested();
            await move(ct);
        });
    }

    Task Show(FlasksOutcome outcome, CancellationToken ct) =>
        outcome.Reward == null ? ReplayWrongShelf(ct) : ReplaySolvedStage(Model, outcome, ct);

    async Task MoveToShelf(FlasksEntryView flask, FlasksShelfSegmentView segment, CancellationToken ct)
    {
        _shelves.ScrollToNewest();
        flask.Icon.Set(null);
        await _trails.Fly(FlasksArt.Flask(flask.Model.Entry.Id), flask, segment, MoveSeconds, ct);
        _audio.PlaySound(PlaceSound);
        segment.SetState(Unknown, immediate: false);
    }

    async Task MoveToPool(FlasksShelfSegmentView segment, CancellationToken ct)
    {
        if (EntriesListView.GetView(segment.Entry.Id) is not { } flask)
            return;
        Sprite sprite = FlasksArt.Flask(segment.Entry.Id);
        await _trails.Fly(sprite, segment, flask, MoveSeconds, ct);
        flask.Icon.Land(sprite);
    }

    /// <summary>Reveals flask after flask. A wrong one leaves its blot and returns to the pool.</summary>
    async Task Reveal(CancellationToken ct)
    {
        _shelves.ScrollToNewest();
        await Loop.Delay(CheckDelay, ct);
        foreach (var segment in GetShelfView(0).SegmentViews.Where(segment => segment.State != Correct).ToList())
        {
            var isCorrect = segment.Entry.IsCorrect;
            _audio.PlaySound(isCorrect ? RightSound : WrongSound);
            segment.SetState(isCorrect ? Correct : Incorrect, immediate: false);
            await Task.WhenAll(isCorrect ? Task.CompletedTask : MoveToPool(segment, ct), Loop.Delay(CheckDelay, ct));
        }
    }

    void LogWrongShelf()
    {
        var segments = GetShelfView(0).SegmentViews.Index().ToList();
        var wrong = segments.FindAll(segment => !segment.Item.Entry.IsCorrect);
        Log.Info("[Flasks][Animate] Shelf isn't correct. Place from Shelf to Entries v");
        Log.Info($"[Flasks][Animate] Incorrect segments count: {wrong.Count}");
        foreach (var (index, view) in segments)
            Log.Info(
                $"[Flasks][Animate] Segment View Data: (Id: {view.Entry.Id} ?? {view.Entry.Id} "
                    + $"EntryIndex: {view.Entry.EntryIndex} State: {view.State} ?? {view.Entry.State} SegmentIndex {index})"
            );
        foreach (var (index, view) in wrong)
            Log.Info($"[Flasks][Animate] Place from Shelf to Entries v | (Id: {view.Entry.Id} SegmentIndex: {index})");
    }

    async Task ReplayWrongShelf(CancellationToken ct)
    {
        LogWrongShelf();
        await Reveal(ct);
        _dispatcher.Dispatch(new FlasksActionEvent(FlasksActionEvent.INCORRECT_COMPLETION));
        await Loop.Delay(NextShelfDelay, ct);
        _shelves.Show(Flasks.CurrentStage!, OnShelfSelected);
        await _shelves.PlayInsert(ct);
    }

    async Task ReplaySolvedStage(FlasksMainWindowModel model, FlasksOutcome outcome, CancellationToken ct)
    {
        var flasks = model.FlasksModel;
        var (solved, count) = (flasks.SolvedStages, flasks.Stages.Count);
        Log.Info("[Flasks][Animate] Shelf is correct. Complete shelf!");
        Task prize;
        try
        {
            await Reveal(ct);
            _audio.PlaySound(StageSound);
            await Task.WhenAll(GetShelfView(0).SegmentViews.Select((segment, i) => ShowTrail(segment, i, ct)));
            _stageReward.Switch(flasks, ct).Forget();
            await _art.Pour(solved, count, ct);
            if (outcome.IsLastStage)
                await _progress.UpdateProgress(solved, count, ct);
        }
        finally
        {
            prize = flasks.ShowRewardWindow(outcome.Reward!);
        }
        await prize;
        await _progress.UpdateProgress(solved, count, ct);
        ct.ThrowIfCancellationRequested();
        if (outcome.IsLastStage)
        {
            // The restart closes this window, so it must not depend on its lifetime.
            await flasks.Restart(model.CancellationToken);
            return;
        }
        await _shelves.Fade(isShown: false, ct);
        ShowStage();
        await _shelves.Fade(isShown: true, ct);
    }

    async Task ShowTrail(FlasksShelfSegmentView segment, int index, CancellationToken ct)
    {
        await Loop.Delay(TrailSpawnDelay * (index + 1), ct);
        segment.SetMark(Default, immediate: true);
        await segment.Icon.PlayFinal(ct);
        var id = segment.Entry.Id;
        var arc = new Vector2((segment.Object.WorldPosition().X - _art.Mouth.Object.WorldPosition().X) / 2, 300);
        await _trails.Fly(
            FlasksArt.Drop(id),
            segment,
            _art.Mouth,
            TrailSeconds,
            ct,
            arc,
            FlasksArt.ToneOf(id).Tint.ToColor()
        );
        _art.Gulp();
    }
}
