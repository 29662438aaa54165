/*
 * Adds three controls to the admin panel for a level: a drawer of win, lose and clock buttons, a
 * button that enters the next level, and a line with playing time and moves. The controller
 * classes only describe where in the panel a control goes and name it; the controls get their
 * services through injected fields and create their elements in Build. The drawer ends the level
 * through the win/lose manager, while the next-level button advances the progression itself and
 * then enters the core state again.
 */
using Engine.Graphics;
using Game.Core;
using Game.Lives;
using Game.TemporaryTricks;
using Kernel.Level;
using Kernel.Session;

namespace Game.Services.Admin;

sealed class CoreAdminController : IAdminController
{
    public UIModuleInjection GetInjection() =>
        new(nameof(CoreAdminControl), AdminPanel.ROOT, nameof(CoreAdminControl), 200);
}

sealed class CoreLevelAdminController : IAdminController
{
    public UIModuleInjection GetInjection() =>
        new(nameof(CoreLevelAdminControl), AdminPanel.ROOT, nameof(CoreLevelAdminControl), 200);
}

sealed class CoreLevelStatsController : IAdminController
{
    public UIModuleInjection GetInjection() =>
        new(nameof(CoreLevelStatsControl), AdminPanel.BOTTOM, "CoreLevelAdminStats", 200);
}

/// <summary>A drawer of buttons that end the level or stop its clock.</summary>
sealed class CoreAdminControl : UIModule
{
    [Inject]
    readonly IGameplayWinLoseManager _winLose = null!;

    [Inject]
    readonly GameplayTimeManager _clock = null!;

    [Inject]
    readonly LevelModel _level = null!;
    readonly Flow _buttons = new();

    /// <summary>
    /// Win and Lose call this to close the drawer, which is open when their buttons are clicked.
    /// </summary>
    public void Toggle() => _buttons.Object.IsActiveSelf = !_buttons.Object.IsActiveSelf;

    public void Win()
    {
        _winLose.Win(TransactionSource.ADMIN).Forget();
        Toggle();
    }

    public void Lose() => Lose(LockedValue.LoseSoft);

    /// <summary>
    /// Takes the same path as Lose and differs only in the locked state it sets; its button is
    /// labelled "Jam".
    /// </summary>
    public void ChangeLayer() => Lose(LockedValue.LoseHard);

    public void Pause() => _clock.Stop();

    public void Play() => _clock.Start();

    protected override Element Build()
    {
        _buttons.Object.IsActiveSelf = false;
        _buttons.Add([
            new AdminButton("Win", Win, Theme.Go),
            new AdminButton("Lose", Lose, Theme.Stop),
            new AdminButton("Jam", ChangeLayer, Theme.Stop),
            new AdminButton("Pause", Pause),
            new AdminButton("Play", Play),
        ]);
        var column = new Column { Align = Align.Stretch, Gap = 10 };
        column.Add([new AdminButton("Level controls", Toggle), _buttons]);
        return column;
    }

    void Lose(LockedValue locked)
    {
        // A level already locked as won keeps that state. Otherwise the state changes, with
        // notification, before the loss is requested, so the manager finds it already set.
        if (_level.Locked != LockedValue.Win)
            _level.ChangeLockedState(locked, withNotifier: true);
        _winLose.Lose(TransactionSource.ADMIN).Forget();
        Toggle();
    }
}

/// <summary>A button that enters the next level without a reward or a win screen.</summary>
sealed class CoreLevelAdminControl : UIModule
{
    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly IGameStateGateway _gateway = null!;

    [Inject]
    readonly IProgressionManager _progression = null!;

    [Inject]
    readonly ITemporaryTricksManager _tricks = null!;

    [Inject]
    readonly LivesManager _lives = null!;

    public void ForceNext()
    {
        _lives.RecoverLives();
        // The group check is requested for each difficulty except Normal.
        _progression.LevelWin(checkGroup: _level.Difficulty != Difficulty.Normal);
        _tricks.CollectActiveTricks();
        // ActiveLevelID is read after LevelWin so that the request names the level that
        // progression has moved on to; read earlier, it would name the one being left.
        var next = new CoreStateParams(new(_progression.ActiveLevelID, TransactionSource.ADMIN));
        _gateway.EnterCore(next, GameplayEntryOptions.None).Forget();
    }

    protected override Element Build() => new AdminButton("Force next level", ForceNext);
}

/// <summary>Shows the level's playing time and the number of moves.</summary>
sealed class CoreLevelStatsControl : UIModule
{
    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly GamePlayStopWatch _stopWatch = null!;
    readonly Label _text = AdminKit.Text("");
    (int Seconds, int Moves)? _shown;

    protected override Element Build() => _text;

    protected override void Update(float dt)
    {
        // Elapsed time is cut to whole seconds, so the label is rewritten only when the second or
        // the move count changes: 61.2 and 61.9 both give 61, shown as 00:01:01. The stored pair
        // starts as null, which makes the first update write the text.
        var now = ((int)_stopWatch.Elapsed, _level.UserInteraction);
        if (_shown == now)
            return;
        _shown = now;
        _text.SetLiteral(
            $"{TimeSpan.FromSeconds(_shown.Value.Seconds):hh\\:mm\\:ss}   Moves: {_level.UserInteraction}"
        );
    }
}
