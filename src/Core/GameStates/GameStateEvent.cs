namespace Core.GameStates;

/// <summary>Reports the steps of a state switch, in the order declared here.</summary>
public sealed class GameStateEvent(string type, Type? prevState, Type? currState) : Event(type)
{
    /// <summary>The old state and its windows still exist.</summary>
    public const string CHANGE = "GameStateEvent.CHANGE";

    /// <summary>The new state is ready behind the loading screen. Enqueue windows here.</summary>
    public const string CHANGED = "GameStateEvent.CHANGED";
    public const string QUEUE_EXECUTE = "GameStateEvent.QUEUE_EXECUTE";

    /// <summary>The loading screen is gone and the queue is about to start.</summary>
    public const string READY = "GameStateEvent.READY";

    public Type? PrevState => prevState;
    public Type? CurrState => currState;
}

/// <summary>Reports that the loading screen is being shown or hidden.</summary>
public sealed class TransitionEvent(string type, Type? prevState, Type? currState) : Event(type)
{
    public const string SHOW_INITIATION = "TransitionEvent.SHOW_INITIATION";
    public const string SHOW_COMPLETION = "TransitionEvent.SHOW_COMPLETION";
    public const string HIDE_INITIATION = "TransitionEvent.HIDE_INITIATION";
    public const string HIDE_COMPLETION = "TransitionEvent.HIDE_COMPLETION";

    public Type? PrevState => prevState;
    public Type? CurrState => currState;
}
