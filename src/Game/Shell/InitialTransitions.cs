namespace Game.Shell;

/// <summary>Shows the first screen, and leaves it standing while the services get ready.</summary>
public sealed class InitialTransition : GameStateTransition<InitialLoadingScreen>
{
    protected override Task HideScreen() => Task.CompletedTask;
}

/// <summary>Takes the first screen away when the first real state stands.</summary>
public sealed class LoadingTransition : GameStateTransition<InitialLoadingScreen>
{
    protected override Task ShowScreen() => Task.CompletedTask;
}
