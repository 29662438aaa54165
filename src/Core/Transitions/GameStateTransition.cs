using Engine.Graphics;

namespace Core.Transitions;

public static class LoadingScreens
{
    /// <summary>The sorting value of loading screens, above every interface layer.</summary>
    public const int Sorting = 1000;
}

/// <summary>Covers a state switch with a loading screen, and blocks input while it animates.</summary>
public abstract class GameStateTransition<TLoadingScreen> : IGameStateTransition
    where TLoadingScreen : Element, IUIComponent, new()
{
    [Inject]
    readonly Canvas _canvas = null!;

    [Inject]
    readonly DependencyContainer _services = null!;

    /// <summary>The single loading screen, which may have been left by an earlier switch.</summary>
    TLoadingScreen? Screen => _canvas.Object.Find<TLoadingScreen>();

    public async Task Show()
    {
        using (EventSystemContainer.Block(this))
            await ShowScreen();
    }

    public async Task Hide()
    {
        using (EventSystemContainer.Block(this))
            await HideScreen();
    }

    protected virtual Task ShowScreen() => (Screen ?? Create()).Show();

    protected virtual async Task HideScreen()
    {
        if (Screen is not { } screen)
            return;
        await screen.Hide();
        screen.Object.Destroy();
    }

    TLoadingScreen Create()
    {
        var screen = new TLoadingScreen();
        screen.Object.SurvivesSceneChange = true;
        _canvas.Add(screen);
        _services.InjectTree(screen.Object);
        return screen;
    }
}

/// <summary>A transition without a loading screen, used between levels.</summary>
public sealed class SeamlessTransition
    : IGameStateTransition,
        IRetainAudioGameStateTransition,
        IRetainSceneGameStateTransition
{
    public Task Show() => Task.CompletedTask;

    public Task Hide() => Task.CompletedTask;
}
