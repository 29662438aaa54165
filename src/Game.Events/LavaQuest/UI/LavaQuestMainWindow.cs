using Engine.Graphics;
using Game.Items;
using Game.Meta.Building;
using Game.Meta.LiveOps;

namespace Game.Events.LavaQuest;

sealed class LavaQuestMainWindowModel(LavaQuestModel lava) : WindowModel(lava.Visual.Main)
{
    public LavaQuestModel EventModel => lava;
    public bool TargetReached { get; } = lava.Record.TargetReached;
    public bool LostLastMatch { get; } = lava.IsRoundLost;
    public int Stage { get; } = lava.LastViewedState.Stage;

    /// <summary>Whether the end of the event has cut the round short.</summary>
    public bool IsExpired { get; init; }

    /// <summary>Set when the replay has ended or the player has skipped it. The prize waits for this.</summary>
    public bool AnimationCompleted { get; set; }
}

/// <summary>The board. Whenever it opens, it replays what has happened since the player last looked.</summary>
sealed class LavaQuestMainWindow : ReplayWindow<LavaQuestMainWindowModel>
{
    const float FinalSeconds = 2.5f;

    static readonly AudioReference MoveStartedSound = new("sounds/rumble"),
        MoveSound = new("sounds/hop"),
        FallSound = new("sounds/sizzle"),
        FinalSound = new("sounds/hoard");

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly ICoreRunner _runner = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly LavaQuestStageGroupView _board = new();
    readonly LavaQuestAvatarGroup _crowd = new();
    readonly LavaQuestAdsPlatformView _platform = new();
    readonly LavaQuestMainCounterView _progress = new("lavaquest.main.levels"),
        _participants = new("lavaquest.main.players");
    readonly Button _button = new() { FixedSize = new(480, 146), IsDefault = true };
    bool _isMuting;

    protected override IReadOnlyDictionary<string, WidgetState> Widgets => CounterStates.Covered;

    LavaQuestModel Lava => Model.EventModel;
    LavaQuestBalanceStage Stage => Lava.Stages[Model.Stage];
    LavaQuestState Viewed => Lava.LastViewedState;
    bool IsLost => Model.LostLastMatch || Model.IsExpired;
    bool HasReplay => IsLost || Model.TargetReached || Viewed.PlayerScore < Lava.CurrentState.PlayerScore;

    /// <summary>Whether the button starts a level. Otherwise it closes the board.</summary>
    bool CanPlay => !IsLost && !Model.TargetReached && Lava.IsActive;

    protected override UIContainer Build()
    {
        var frame = new EventFrame(EventLook.Lava, "lavaquest.start.header", new(LavaArt.Lake(hasVolcano: true)))
        {
            SceneryBeside = new(LavaArt.Lake(hasVolcano: false)),
            WideScenery = new(LavaArt.Bay),
        };
        frame.Stage.Add([_board, new LavaQuestLayer { _crowd, _platform }]);
        frame.Foot.Add([_progress, _button, _participants]);
        frame.Header.InfoClicked = UnlessHeld(() => Lava.ShowInfoWindow().Forget());
        _button.Clicked = OnButtonClicked;
        _crowd.OnMove = () => _audio.PlaySound(MoveSound);
        _crowd.OnMoveEnded = () => _audio.PlaySound(FallSound);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        var lava = Lava;
        Frame.Header.Countdown.Start(() => Math.Max(0, lava.Countdown));
        ShowViewedState();
        SetMuting(true);
        return base.ShowInitiation(ct);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        if (!Model.AnimationCompleted && !Model.IsExpired)
            Lava.CatchUp();
        Model.AnimationCompleted = true;
        Lava.Record.Seen = true;
        _tooltips.Hide();
        return base.HideInitiation(ct);
    }

    protected override void OnEnded()
    {
        base.OnEnded();
        SetMuting(false);
        Lava.AnnounceWidgetRefresh();
    }

    // The event can end while the player looks.
    protected override void Update(float dt) => NameButton();

    protected override async Task Replay(CancellationToken ct)
    {
        using var held = Hold();
        if (Model.IsExpired)
            await ShowExpiredProgress(ct);
        else if (Model.LostLastMatch)
            await ShowLoss(ct);
        else if (Model.TargetReached)
            await ShowFinalProgress(ct);
        else
            await ShowWins(ct);
        OnReplayed();
    }

    protected override void Restore()
    {
        if (!Model.IsExpired)
            Lava.CatchUp();
        OnReplayed();
        ShowViewedState();
    }

    void OnReplayed() => Model.AnimationCompleted = _button.IsInteractable = true;

    void ShowViewedState()
    {
        _board.Initialize(Lava, Model.Stage);
        var stone = _board.GetCheckpointView(Viewed.PlayerScore);
        _crowd.InitializeGroup(Lava.Record.BotAvatars, ViewAmountOf(Viewed.ParticipantsNumber), stone);
        _progress.Initialize(Viewed.PlayerScore, Stage.MaxLevels);
        _participants.Initialize(Viewed.ParticipantsNumber, Stage.ParticipantsAmount);
        NameButton();
        _button.IsInteractable = IsLost || Model.TargetReached || !HasReplay;
        _platform.Object.IsActiveSelf = false;
        // A platform that the crowd is about to leave behind is only there to sink.
        if (HasReplay)
            _platform.Show(Lava, Viewed.PlayerScore, stone, instant: true);
    }

    void NameButton() => _button.Set(CanPlay ? "lavaquest.main.play" : "event.continue");

    async Task ShowWins(CancellationToken ct)
    {
        if (!HasReplay)
            ShowPlatform();
        while (HasReplay)
        {
            var from = Viewed.PlayerScore;
            Lava.IncrementProgress();
            ShowPlatform();
            await Move(from, from + 1, preservePlayer: true, ct);
        }

        void ShowPlatform() =>
            _platform.Show(Lava, Viewed.PlayerScore, _board.GetCheckpointView(Viewed.PlayerScore), instant: false);
    }

    async Task ShowLoss(CancellationToken ct)
    {
        _platform.Sink();
        var from = Viewed.PlayerScore;
        // Earlier wins that the player has not seen come first.
        for (; from < Lava.CurrentState.PlayerScore; from++)
        {
            Lava.IncrementProgress();
            await Move(from, from + 1, preservePlayer: true, ct);
        }
        Lava.CatchUp();
        await Move(from, from + 1, preservePlayer: false, ct);
    }

    async Task ShowFinalProgress(CancellationToken ct)
    {
        var from = Viewed.PlayerScore;
        Lava.CatchUp();
        _platform.Sink();
        await Move(from, Stage.MaxLevels, preservePlayer: true, ct);
        _audio.PlaySound(FinalSound, ct);
        _board.Prize.Open();
        await Loop.Delay(FinalSeconds, ct);
    }

    async Task ShowExpiredProgress(CancellationToken ct)
    {
        var (from, goal) = (Viewed.PlayerScore, Stage.MaxLevels);
        var finishers = Stage.GetParticipantsOnStage(goal);
        _platform.Sink();
        _audio.PlaySound(MoveStartedSound);
        await _crowd.PlaceAtCheckpointExpired(
            _board.GetCheckpointView(goal),
            _board.GetCheckpointView(goal - 1),
            _board.GetCheckpointView(from + 1),
            ViewAmountOf(finishers),
            ct
        );
        ShowArrival(from, goal, goal, finishers);
    }

    async Task Move(int from, int to, bool preservePlayer, CancellationToken ct)
    {
        _audio.PlaySound(MoveStartedSound);
        await _crowd.PlaceAtCheckpoint(
            _board.GetCheckpointView(from),
            _board.GetCheckpointView(to),
            ViewAmountOf(Viewed.ParticipantsNumber),
            preservePlayer,
            ct
        );
        ShowArrival(from, to, Viewed.PlayerScore, Viewed.ParticipantsNumber);
    }

    void ShowArrival(int from, int to, int score, int participants)
    {
        for (var passed = from; passed < to; passed++)
            _board.GetCheckpointView(passed).HideAnimation();
        _progress.Animate(score, Stage.MaxLevels);
        _participants.Animate(participants, Stage.ParticipantsAmount);
    }

    // A saved number may lie outside the rows of a changed configuration.
    int ViewAmountOf(int participants) => Math.Max(1, Stage.GetViewAmount(participants));

    void OnButtonClicked()
    {
        // If the event has ended meanwhile, the board opens again and shows the end.
        if (!CanPlay)
            Close();
        else if (!IsInAnimation)
            _runner.Play("lava_quest");
    }

    void SetMuting(bool isMuting)
    {
        if (_isMuting == isMuting)
            return;
        _isMuting = isMuting;
        _dispatcher.Dispatch(
            new MetaBuildingEvent(isMuting ? MetaBuildingEvent.DISABLE_SOUND : MetaBuildingEvent.ENABLE_SOUND)
        );
    }

    [EventHandler(LoadableLavaQuestEvent.CHEAT_REFRESH)]
    void OnCheatRefresh()
    {
        StopChanges();
        ShowViewedState();
        Play(Replay).Forget();
    }
}

/// <summary>A caption above a number and its maximum.</summary>
sealed class LavaQuestMainCounterView : Slice
{
    const float ChangeSeconds = 0.5f;

    [Inject]
    readonly Loop _loop = null!;

    readonly Label _value = new()
    {
        Style = new(46, true),
        MaxLines = 1,
        Place = Place.Fill(10, 54, 10, 20),
    };
    int _shown;

    public LavaQuestMainCounterView(TextKey caption)
        : base(EventArt.Slab(LavaArt.Plum))
    {
        FixedSize = new(244, 140);
        Add([
            new Label(caption)
            {
                Style = new(30, true),
                MaxLines = 1,
                Place = Place.Top(44, 14),
            },
            _value,
        ]);
    }

    public void Initialize(int value, int max)
    {
        _loop.Tweens.Kill(this);
        Show(value, max, swell: 0);
    }

    public void Animate(int value, int max)
    {
        var from = _shown;
        _loop
            .Play(
                ChangeSeconds,
                t => Show((int)MathF.Round(float.Lerp(from, value, t)), max, 0.2f * MathF.Sin(t * MathF.PI)),
                Ease.OutQuad,
                target: this
            )
            .Forget();
    }

    void Show(int value, int max, float swell)
    {
        _shown = value;
        _value.SetLiteral("{0}/{1}", value, max);
        _value.Object.Scale = new(1 + swell, 1 + swell, 1);
    }
}
