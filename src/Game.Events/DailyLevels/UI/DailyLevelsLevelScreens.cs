using Game.Competitions.Leaderboards;
using Game.Core.UI;
using Game.Events.LevelModes;
using Kernel.Session;
using Timer = Core.UI.Timer;

namespace Game.Events.DailyLevels;

/// <summary>The running clock of the HUD. It shows the time that will count.</summary>
sealed class LevelTimerView : UIModule
{
    [Inject]
    readonly GamePlayStopWatch _stopWatch = null!;

    [Inject]
    readonly GameplayTimeManager _clock = null!;

    readonly Timer _timer = new();

    protected override Element Build() => new LevelCounterPlate(DailyArt.Stopwatch, DailyArt.Look.Tone, _timer);

    protected override Task OnInitialize(CancellationToken ct)
    {
        _timer.Countdown(() => _clock.IsStarted ? (long)_stopWatch.Elapsed : 0, DailyArt.FormatTime);
        return Task.CompletedTask;
    }
}

sealed class DailyLevelsLoseScreen : DayModeLoseScreen
{
    protected override LocalizationText LevelName => "dailylevels.name";
}

/// <summary>Adds the player's place and best time to the win screen.</summary>
sealed class DailyLevelsWinScreen : BaseWinScreen<WinScreenModel>
{
    static readonly AudioReference MultiplyRewards = new("sounds/reward");

    [Inject]
    readonly DailyLevelsStateParams _request = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    protected override async Task InitializeView(CancellationToken ct)
    {
        Frame.SetName("dailylevels.name");
        Frame.Name.Tone = DailyArt.Look.Tone;
        if (_request.DailyLevelModelContext.TryGetPlaceholderInjection(out var injection))
            await Modules.Inject(injection, ct);
    }

    protected override async Task UpdateRewards(List<RewardEntry> rewards, bool multiplier, CancellationToken ct)
    {
        await base.UpdateRewards(rewards, multiplier, ct);
        if (multiplier)
            _audio.PlaySound(MultiplyRewards);
    }
}

sealed class DailyLevelsPlaceholderInjection(string template, string campaign, LeaderboardUser player)
    : UIModuleInjection(template, WinRoots.Top, campaign, int.MaxValue)
{
    public LeaderboardUser Player => player;
}

/// <summary>The player's row on the win screen. It lifts again whenever something is paid.</summary>
sealed class DailyLevelsPlaceholderView : UIModule<DailyLevelsPlaceholderInjection>
{
    readonly LeaderboardUserView _row = new(DailyArt.Rows);

    protected override Element Build() => _row;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _row.Initialize(Injection.Player);
        return Task.CompletedTask;
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransaction()
    {
        if (IsActive)
            _row.PlayActive(DestroyCancellationToken).Forget();
    }
}
