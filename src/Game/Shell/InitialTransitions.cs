namespace Game.Shell;

/// <summary>Shows the start-up screen and leaves it visible while the services are set up.</summary>
public sealed class InitialTransition : GameStateTransition<InitialLoadingScreen>
{
    protected override Task HideScreen() => Task.CompletedTask;
}

/// <summary>Hides the start-up screen once the first playable state is ready.</summary>
public sealed class LoadingTransition : GameStateTransition<InitialLoadingScreen>
{
    protected override Task ShowScreen() => Task.CompletedTask;
}
