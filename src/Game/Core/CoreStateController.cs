using Game.Saves;
using Kernel.Session;
using Kernel.View;

namespace Game.Core;

/// <summary>Loads the level of the core state and forwards exit and retry requests.</summary>
public sealed class CoreStateController(
    CoreStateContext context,
    CoreScene scene,
    GameplayManager gameplay,
    ViewManager views,
    IGameplayWinLoseManager winLose,
    IGameplayGateway gateway,
    WindowManager windows
) : IGameStateController
{
    public async Task Initialize()
    {
        try
        {
            await gameplay.Initialize(context.Params.GameParams);
            scene.Show(views);
        }
        catch (Exception ex) when (ex is InvalidDataException or IOException or KeyNotFoundException)
        {
            Log.Error($"[CoreState] The level cannot be played: {ex.Message}", ex);
            LeaveBroken().Forget();
        }
    }

    public void Dispose() => winLose.OnExit();

    async Task LeaveBroken()
    {
        await windows.Ask(new AlertWindowModel("level.broken.name", "level.broken.text", new DamagedFileAlertIcon()));
        await gateway.Enter(LevelStatus.Exit, "broken_level");
    }

    [EventHandler(SettingsEvent.EXIT)]
    void Exit() => winLose.Exit("settings_exit").Forget();

    [EventHandler(SettingsEvent.RETRY)]
    void Retry() => winLose.Retry("settings_retry").Forget();
}

/// <summary>The choices in a level's settings window.</summary>
public static class SettingsEvent
{
    public const string EXIT = "SettingsEvent.EXIT";
    public const string RETRY = "SettingsEvent.RETRY";
}
