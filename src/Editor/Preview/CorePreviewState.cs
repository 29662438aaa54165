using Game.Boosters;
using Game.Core;
using Game.Core.UI;
using Game.Services.Admin;
using Kernel.Session;

namespace Editor.Preview;

/// <summary>The game state in which an edited level is played. It moves no progression and reports no level.</summary>
sealed class CorePreviewState : GameState<CoreStateContext, CorePreviewStateController, CoreHUD>;

sealed class CorePreviewStateController(
    CoreStateContext context,
    CoreScene scene,
    GameplayManager gameplay,
    ViewManager views,
    IGameplayWinLoseManager winLose
) : IGameStateController
{
    public async Task Initialize()
    {
        await gameplay.Initialize(context.Params.GameParams);
        scene.Show(views);
    }

    public void Dispose() => winLose.OnExit();
}

static class CorePreviewInstaller
{
    public static GameStateConfig State =>
        CoreInstaller.State with
        {
            StateName = nameof(CorePreviewState),
            Scene = "Preview",
            Install = Install,
        };

    static void Install(DependencyContainer state)
    {
        var holder = state.Get<IGameStateHolder>();
        state.Bind(new CoreStateContext(holder.Params as CoreStateParams ?? new(null)));
        state.Bind<GameplayPreviewInitializer>();
        CoreKernelInstaller.Install(state);
        BoostersInstaller.InstallScene(state);
        LevelEndingInstaller.Install<EditorWinLoseManager, ReviveController>(state);
        GameCheatsInstaller.InstallLevelControls(state);
        state.Bind<BotAdminController>();
        state.Bind<GameplayGateway>();
        state.Bind<SettingEditorPresenter>();
        state.Bind<LevelEditorInfoInjectionProvider>();
        state.Bind<CorePreviewStateController>();
        if (EditorGameParams.Of(holder)?.Data.ReadLevel() is { PictureBoxes.Count: > 0 })
            state.Bind<PictureBoxColorPaletteModeProvider>();
    }
}

/// <summary>Builds the edited level as it is, without mirroring or a color shift.</summary>
sealed class GameplayPreviewInitializer(LevelModel level) : IGameplayInitializer
{
    public Task Initialize(GameParams? gameParams)
    {
        if (gameParams is not EditorGameParams { Data: var data })
            throw new InvalidDataException("[GameplayManager] Invalid GameParams!");
        level.GameParams = gameParams;
        level.PreviewContext = new(data.GroupID, data.LevelID);
        level.SetData(data.ReadLevel());
        level.Initialize();
        return Task.CompletedTask;
    }
}
