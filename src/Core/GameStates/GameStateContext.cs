namespace Core.GameStates;

/// <summary>Gives a state's services the parameters with which it was entered.</summary>
public interface IGameStateContext
{
    IGameStateParams? Params { get; }
}

/// <inheritdoc/>
public abstract class GameStateContext<TParams>(TParams parameters) : IGameStateContext
    where TParams : class, IGameStateParams
{
    public TParams Params => parameters;
    IGameStateParams IGameStateContext.Params => parameters;
}

/// <summary>Extra data that a context may carry.</summary>
public interface IStateContextData;

/// <summary>Starts and stops the logic of a game state.</summary>
public interface IGameStateController
{
    Task Initialize();
    void Dispose();
}
