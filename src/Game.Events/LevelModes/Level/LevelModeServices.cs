using Game.Core.UI;
using Game.Lives;
using Game.Settings;
using Kernel.Level;
using Kernel.Session;

namespace Game.Events.LevelModes;

/// <summary>Builds a mode's level as its file describes it: not varied, not adjusted and without event pieces.</summary>
sealed class LevelModeInitializer(LevelModeStateContext context, LevelModel level) : IGameplayInitializer
{
    public Task Initialize(GameParams? gameParams)
    {
        var (mode, id) = (context.Mode, gameParams!.LevelId);
        level.GameParams = gameParams;
        level.Attempt = mode.GetLevelAttempt(id) + 1;
        level.Loop = mode.IsLoopActive();
        level.LevelInfo = mode.GetLevel(id) ?? throw new InvalidDataException($"There is no level {id}");
        level.LevelReward = mode.GetLevelReward();
        level.SetData(LevelData.Parse(level.LevelInfo.LevelDataReference.Load()));
        level.Initialize();
        return Task.CompletedTask;
    }
}

/// <summary>Leads into another try or home, where the mode's window opens first.</summary>
sealed class LevelModeGateway(LevelModeStateContext context, LivesManager lives) : BaseGameplayGateway
{
    bool CanRetry => context.Mode is not IDayModeContext || lives.HasLives();

    protected override Task Win(bool nextLevel, string source) => GoHome();

    protected override Task Enter(LevelStatus status, string source) =>
        status == LevelStatus.Retry && CanRetry
            ? EnterGameplay(context.Params with { GameParams = new(context.Params.GameParams.LevelId, source) })
            : GoHome();

    Task GoHome() => EnterMeta(new MetaStateParams(context.Mode.GetMetaEventTabQueueActionProvider()));
}

/// <summary>Gives the HUD the mode's widget and settings window.</summary>
sealed class LevelModeInterface(LevelModeStateContext context, WindowManager windows)
    : IGameplayInjectionProvider,
        ISettingsPresenter
{
    public UIModuleInjection GetInjection() =>
        new(context.Mode.LevelWidgetAsset, CoreHUD.HeaderRoot, context.Mode.LevelWidgetAsset, int.MaxValue);

    public void Show() => windows.Show(new SettingsWindowModel(context.Mode.SettingsTemplate));
}

/// <summary>The settings inside a mode's level, which can be left but not restarted from here.</summary>
sealed class LevelModeSettingsWindow : CoreSettingsWindow
{
    protected override bool CanRetry => false;
}
