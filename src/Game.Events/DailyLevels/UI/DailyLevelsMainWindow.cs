using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;

namespace Game.Events.DailyLevels;

sealed class DailyLevelsMainWindowModel(DailyLevelsModel dailyLevels) : EventTabWindowModel(dailyLevels.Visual.Main)
{
    public DailyLevelsModel DailyLevelsModel => dailyLevels;
}

/// <summary>Shows the day's tasks and board. After a better time, the stopwatch spins and the player's row climbs.</summary>
sealed class DailyLevelsMainWindow : ReplayWindow<DailyLevelsMainWindowModel>
{
    const float NoteHeight = 44,
        SpinSeconds = 1.6f,
        DegreesPerSecond = 6;

    readonly DailyLevelsTasks _tasks = new() { Place = Place.Top(DailyLevelsTasks.Height) };
    readonly LeaderboardView _leaderboard = new(DailyArt.Rows)
    {
        Place = Place.Fill(0, DailyLevelsTasks.Height, 0, NoteHeight),
    };
    readonly Picture _hand = new(DailyArt.Hand) { Place = EventFrame.At(830, 434, 51, 204) };
    readonly PlayControl _play = new();
    Label _timerTitle = null!;

    DailyLevelsModel DailyLevels => Model.DailyLevelsModel;

    /// <summary>The title above the countdown.</summary>
    LocalizationText TimerTitle => DailyLevels.Countdown > 0 ? "dailylevels.main.timer1" : "dailylevels.main.timer2";

    protected override UIContainer Build()
    {
        var frame = new EventFrame(DailyArt.Look, "dailylevels.name", DailyArt.Dawn, DailyArt.Seam, Toy.Brass);
        frame.Header.InfoClicked = () => DailyLevels.ShowInfoWindow();
        _timerTitle = frame.Header.AddCountdownTitle();
        frame.Stage.Add([
            new Picture(DailyArt.Dial) { Place = EventFrame.At(830, 415, 323, 357) },
            _hand,
            new IdleFigure(DailyArt.Host) { Place = EventFrame.At(260, 445, 280, 300) },
        ]);
        var note = new Label("leaderboard.computer_rivals", TextKind.Small)
        {
            MaxLines = 1,
            Place = Place.Bottom(NoteHeight),
        };
        frame.Add([_tasks, _leaderboard, note]);
        frame.Foot.Add(_play);
        return frame;
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        var mode = DailyLevels;
        _tasks.Initialize(mode);
        _leaderboard.Initialize(mode, DailyLevelsModel.Board);
        _timerTitle.Show(TimerTitle);
        _hand.Object.Angle = -DegreesPerSecond * mode.GetPlayerVisualScore(DailyLevelsModel.Board);
        Frame.Header.Countdown.Start(() => mode.Countdown > 0 ? mode.Countdown : mode.NextDayCountdown);
        await _play.Initialize(mode, ct);
        await base.ShowInitiation(ct);
    }

    protected override async Task Replay(CancellationToken ct)
    {
        var mode = DailyLevels;
        var (from, to) = (_hand.Object.Angle, -DegreesPerSecond * mode.PlayerActualScore - 720);
        if (mode.PlayerActualScore != mode.GetPlayerVisualScore(DailyLevelsModel.Board))
            Loop.Play(SpinSeconds, t => _hand.Object.Angle = float.Lerp(from, to, t), Ease.OutCubic, ct).Forget();
        await _leaderboard.Animate(ct);
        mode.FlushBoardScore();
    }

    [EventHandler(DailyLevelsEvent.RESULTS_LOCKED), EventHandler(DailyLevelsEvent.LEVEL_CHANGED)]
    void OnDayEvent(DailyLevelsEvent e)
    {
        if (Model?.DailyLevelsModel != e.DailyLevels)
            return;
        _timerTitle.Show(TimerTitle);
        _tasks.UpdateViews(DailyLevels);
        _leaderboard.Initialize(DailyLevels, DailyLevelsModel.Board);
        _leaderboard.AnimateScrollPosition(0, Model.CancellationToken).Forget();
    }
}
