namespace Core.GameStates;

public interface IGameStateHolder
{
    /// <summary>The parameters of the current state.</summary>
    IGameStateParams? Params { get; }

    /// <summary>The class of the previous state.</summary>
    Type? PrevState { get; }
    Type? CurrState { get; }
}
