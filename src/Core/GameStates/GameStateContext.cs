namespace Core.GameStates;

/// <summary>What a state's services know of how it was entered.</summary>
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

/// <summary>Begins and ends what happens in a state.</summary>
public interface IGameStateController
{
    Task Initialize();
    void Dispose();
}
