namespace Core.GameStates;

/// <summary>The steps of a switch, in this order.</summary>
public sealed class GameStateEvent(string type, Type? prevState, Type? currState) : Event(type)
{
    /// <summary>The old state still stands and still has its windows.</summary>
    public const string CHANGE = "GameStateEvent.CHANGE";

    /// <summary>The new state stands behind the loading screen: the moment to enqueue windows.</summary>
    public const string CHANGED = "GameStateEvent.CHANGED";
    public const string QUEUE_EXECUTE = "GameStateEvent.QUEUE_EXECUTE";

    /// <summary>The loading screen is gone; the queue begins right after.</summary>
    public const string READY = "GameStateEvent.READY";

    public Type? PrevState => prevState;
    public Type? CurrState => currState;
}

/// <summary>The loading screen comes and goes.</summary>
public sealed class TransitionEvent(string type, Type? prevState, Type? currState) : Event(type)
{
    public const string SHOW_INITIATION = "TransitionEvent.SHOW_INITIATION";
    public const string SHOW_COMPLETION = "TransitionEvent.SHOW_COMPLETION";
    public const string HIDE_INITIATION = "TransitionEvent.HIDE_INITIATION";
    public const string HIDE_COMPLETION = "TransitionEvent.HIDE_COMPLETION";

    public Type? PrevState => prevState;
    public Type? CurrState => currState;
}
