using Game.Boosters;
using Game.Core;
using Game.Events.LevelModes;
using Game.Tutorials;
using Kernel.Mechanics.PictureBoxes;

namespace Game.Events.PictureGallery;

interface IPictureLevelInfo : ILevelInfo
{
    /// <summary>The picture, read from the level file when it is first needed.</summary>
    BeadGrid Icon { get; }

    /// <summary>"Small", "Medium" or "Large".</summary>
    string Size { get; }
}

interface IPictureBoxModelContext : ILevelModeContext
{
    string AnnouncementTemplate { get; }
    HelpersAvailabilityConfig HelpersAvailability { get; }

    void OnLevelWin(int levelId);
}

/// <summary>The game state of a picture level, which needs no life and has no clock.</summary>
sealed class PictureBoxCoreState : LevelModeState
{
    const string TutorialsKey = "PictureBoxTutorials";

    public static void Install(DependencyContainer state)
    {
        var mode = ((PictureBoxStateParams)state.Get<IGameStateHolder>().Params!).PictureBoxModelContext;
        state.Bind(new ConfigHelperAvailabilityPolicy(mode.HelpersAvailability));
        BoostersInstaller.InstallScene(state, hasFreeTricks: false);
        state.Bind<PictureBoxColorPaletteModeProvider>();
        state.Bind<PictureBoxProgression>().Eager();
        state.Bind<PictureBoxGameplayTracker>();
        state.Bind<PictureAnnouncer>();
        LevelEndingInstaller.Install<PictureBoxWinLoseManager, PictureBoxReviveController>(state);
        TutorialInstaller.InstallScene(state, TutorialsKey);
    }
}

sealed record PictureBoxStateParams(IPictureBoxModelContext PictureBoxModelContext, GameParams GameParams)
    : LevelModeStateParams(PictureBoxModelContext, GameParams)
{
    public override Task Enter(IGameStateManager states) =>
        GameParams.SeamlessTransition
            ? states.Enter<PictureBoxCoreState, SeamlessTransition>(this)
            : states.Enter<PictureBoxCoreState, DefaultTransition>(this);
}

sealed class PictureBoxProgression(PictureBoxStateParams request) : LevelModeProgression
{
    public override void LevelWin()
    {
        base.LevelWin();
        request.PictureBoxModelContext.OnLevelWin(Level.LevelID);
    }
}

sealed class PictureBoxGameplayTracker() : BaseGameplayTracker("pg_level_")
{
    protected override Properties DescribeLevel() =>
        new()
        {
            { "attempt", Level.Attempt },
            { "layout", Level.LevelInfo?.LayoutId },
            { "layout_rev", Level.LevelInfo?.Version ?? 1 },
            { "speed", Speed.SpeedIdx + 1 },
            { "size", (Level.LevelInfo as IPictureLevelInfo)?.Size },
        };

    protected override void AddMoves(Properties properties)
    {
        base.AddMoves(properties);
        if (Level.GetObjects<PictureSlotModel>().Count(slot => !slot.HasInstalledBlock) is > 0 and var open)
            properties.Add("target_index", open);
    }
}

[ActionPriority]
static class PictureBoxAnnouncementPriorities
{
    public const string PictureBoxAnnouncement = "PictureBoxAnnouncement";
}

/// <summary>Announces the picture when its level is ready.</summary>
sealed class PictureAnnouncer(PictureBoxStateParams request, IActionQueue queue, WindowManager windows)
    : IGameplayReadyHandler
{
    QueueAction? _action;

    /// <summary>Whether the announcement has closed or was dropped.</summary>
    public bool IsOver => _action?.Completion.IsDone == true;

    public void OnGameplayReady(GameParams? gameParams)
    {
        var window = new PictureBoxAnnouncementWindowModel(
            request.GameParams.LevelId,
            request.PictureBoxModelContext.AnnouncementTemplate
        );
        _action = new StepAction(() => windows.Ask(window));
        queue.Enqueue(PictureBoxAnnouncementPriorities.PictureBoxAnnouncement, _action);
    }
}
