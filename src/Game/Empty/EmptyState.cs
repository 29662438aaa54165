namespace Game.Empty;

/// <summary>A minimal state with no content that could fail to load.</summary>
public sealed class EmptyState : GameState<EmptyStateContext, EmptyStateController, EmptyHUD>;

public sealed class EmptyStateParams : IGameStateParams;

public sealed class EmptyStateContext(EmptyStateParams parameters) : GameStateContext<EmptyStateParams>(parameters);

public sealed class EmptyStateController : IGameStateController
{
    public Task Initialize() => Task.CompletedTask;

    public void Dispose() { }
}
