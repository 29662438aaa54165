using System.Diagnostics.CodeAnalysis;
using Game.Core;
using Game.Core.UI;
using Game.Meta.LiveOps;
using Game.Progression;

namespace Game.Events.CoinStreak;

/// <summary>
/// Counts wins in a row and turns them into a factor. A level's start stakes the streak and saves 0, so that any end
/// but a win loses it.
/// </summary>
sealed class CoinStreakModel(CoinStreakConfig config, CoinStreakRecord record) : DayFeatureModel
{
    const int WinScreenOrder = int.MinValue + 100,
        ForceRetryOrder = int.MaxValue - 100;

    public override string Name => "CoinStreak";
    public override CoinStreakConfig Config => config;
    public override CoinStreakRecord Record => record;
    public override long Countdown => -1;

    /// <summary>The streak staked by the level in play. It decides that level's reward.</summary>
    public int CashedWinStreak { get; private set; }

    /// <summary>The streak just lost, until the lose screen has shown it.</summary>
    public int LostWinStreak { get; private set; }
    public int LoseScreenResetStreak => Math.Max(LostWinStreak, Math.Max(CashedWinStreak, Record.WinStreak));
    public IReadOnlyList<StreakMultiplier> Steps => Config.GameplayBalance.Multipliers;

    /// <summary>The longest streak that is counted.</summary>
    public int Cap => Steps is [.., var last] ? last.Streak : 0;

    public override bool IsListenerActive => base.IsListenerActive && IsActive;

    protected override string StartPriority => CoinStreakActionPriorities.CoinStreakStart;
    protected override bool CanStart => IsActive && Config.StartWindow.IsReferenceValid();

    float BaseMultiplier => Steps is [var first, ..] ? first.Multiplier : 1;

    /// <summary>Returns the factor of the last step that a streak has reached, or else of the first step.</summary>
    public float GetMultiplier(int streak) =>
        Steps.LastOrDefault(step => step.Streak <= streak, new(0, BaseMultiplier)).Multiplier;

    /// <summary>Returns the streak at which a streak's step ends; by default that of the saved streak.</summary>
    public int GetCurrentMaxWinStreak(int? streakOverride = null) =>
        Steps is [.., var last]
            ? Steps.FirstOrDefault(step => step.Streak > (streakOverride ?? Record.WinStreak), last).Streak
            : 1;

    /// <summary>Returns the factor of the step that a streak is heading for.</summary>
    public float GetNextMultiplier(int streak) => GetMultiplier(GetCurrentMaxWinStreak(streak));

    /// <summary>Queues the start window, once for every call.</summary>
    public void Display()
    {
        if (CanStart && CanEnqueue(StartPriority))
            Enqueue(StartPriority, Introduce).Forget();
    }

    public override void Click() => Display();

    public void OnLevelWin()
    {
        // Only a skipped level is won while a loss is pending. It must not bring the lost streak back.
        if (Record.StreakLostPending)
            CashedWinStreak = Record.WinStreak;
        ConfirmLostStreakShown();
        Save(Math.Min(CashedWinStreak + 1, Cap));
    }

    public void OnLevelLose()
    {
        LostWinStreak = Math.Max(Record.WinStreak, CashedWinStreak);
        Record.StreakLostPending = LostWinStreak > 0;
        OnResetStreak();
    }

    public void OnResetStreak()
    {
        Record.WinStreak = 0;
        Record.Multiplier = BaseMultiplier;
    }

    public void ConfirmLostStreakShown()
    {
        LostWinStreak = 0;
        Record.StreakLostPending = false;
    }

    /// <summary>Sets the streak from the admin panel, and returns the value that was kept.</summary>
    public int OnStreakChanged(int value)
    {
        Save(Math.Clamp(value, 0, Math.Max(0, Cap)));
        ShowAsSeen();
        return Record.WinStreak;
    }

    public void DispatchRefresh() => Dispatcher.Dispatch(new CoinStreakEvent(CoinStreakEvent.REFRESH, this));

    public override IEnumerable<UIModuleInjection> GetWidgets() =>
        IsActive && !IsDisposed && Config.Widget.IsReferenceValid() ? [new CoinStreakWidgetModel(this)] : [];

    public override IEnumerable<IUIModuleInjection> GetInjections(string context)
    {
        if (IsDisposed || !IsActive || !IsInMainLevel || context == LoseRoots.Modules && CashedWinStreak <= 0)
            return [];
        if (context == LoseRoots.ForceRetry)
            return GetLoseScreenForceRetryInjections();
        if (!TryGetInjectionSettings(context, out var entry))
            return [];
        var order = context == WinRoots.Bottom ? WinScreenOrder : entry.Priority;
        return [new CoinStreakInjectionModel(this, entry.View.ToString(), context, ID, order)];
    }

    public override IEnumerable<CheatItem> BuildCheats() =>
        IsActive
            ?
            [
                CheatItem.Button.Do("Win Level", CheatWin, CheatAction.Hide),
                CheatItem.Button.Do("Reset Streak", CheatReset, CheatAction.Hide),
                new CheatItem.Text("Streak"),
                new CheatItem.GroupH(new CheatItem.IncrementInt(Record.WinStreak, OnStreakChanged, 1, 5)),
            ]
            : [];

    protected override WindowModel MainWindow(string source) => new CoinStreakStartWindowModel(this);

    protected override void Prepare() => Activate();

    protected override void OnActivate()
    {
        Record.ActivationDay = Record.CurrentDay = Today;
        OnResetStreak();
        Record.SeenMultiplier = Record.Multiplier;
        Record.SeenWinStreak = 0;
        RequestStart();
    }

    // A campaign that is loaded at home hears of no state change before its streak is read.
    protected override void OnRun() => CashedWinStreak = Record.WinStreak;

    protected override Task Introduce(CancellationToken ct) => Ask(new CoinStreakStartWindowModel(this));

    protected override void OnStateChanged(Type state)
    {
        if (IsListenerActive && state != typeof(CoreState) && !Record.StreakLostPending)
            CashedWinStreak = Record.WinStreak;
    }

    IEnumerable<IUIModuleInjection> GetLoseScreenForceRetryInjections()
    {
        if (LoseScreenResetStreak <= 0 || !Config.Widget.IsReferenceValid())
            return [];
        var id = $"{ID}.{nameof(CoinStreakWidget)}.{LoseRoots.ForceRetry}";
        return [new CoinStreakInjectionModel(this, Config.Widget.ToString(), LoseRoots.Bottom, id, ForceRetryOrder)];
    }

    bool TryGetInjectionSettings(string context, [NotNullWhen(true)] out InjectionData? entry)
    {
        var settings = Config.Visual.Injections ?? new();
        return settings.TryGet(context, out entry)
            || context == WinRoots.Bottom && settings.TryGet(WinRoots.Top, out entry);
    }

    void Save(int streak)
    {
        Record.WinStreak = streak;
        Record.Multiplier = GetMultiplier(streak);
    }

    void CheatWin()
    {
        CashedWinStreak = Record.WinStreak;
        OnLevelWin();
        DispatchRefresh();
    }

    void CheatReset()
    {
        OnResetStreak();
        ShowAsSeen();
    }

    void ShowAsSeen()
    {
        CashedWinStreak = Record.SeenWinStreak = Record.WinStreak;
        ConfirmLostStreakShown();
        DispatchRefresh();
    }

    [EventHandler(ProgressionEvent.START)]
    void OnLevelStarted()
    {
        CashedWinStreak = Record.WinStreak;
        ConfirmLostStreakShown();
        OnResetStreak();
    }

    [EventHandler(ProgressionEvent.PUBLISH, priority: -100)]
    void OnResultSent(ProgressionEvent e)
    {
        if (e.WinStreak >= 1)
            OnLevelWin();
        else
            OnLevelLose();
    }
}

static class CoinStreakActionPriorities
{
    public const string CoinStreakStart = nameof(CoinStreakStart);
    public const string CoinStreakWidgetActivateAnimation = nameof(CoinStreakWidgetActivateAnimation);
}

sealed class CoinStreakEvent(string type, CoinStreakModel model) : Event(type)
{
    /// <summary>The admin panel has changed the streak.</summary>
    public const string REFRESH = "CoinStreakEvent.REFRESH";

    public CoinStreakModel Model => model;
}
