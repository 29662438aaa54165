namespace Game.Ports;

/// <summary>The reasons for which a campaign's disposal is postponed.</summary>
[Flags]
public enum ContentMutex
{
    None = 0,

    /// <summary>An offer's window is shown.</summary>
    Usage = 2,
    State = 4,

    /// <summary>An action waits in the queue.</summary>
    Action = 8,

    /// <summary>A result or reward is pending.</summary>
    Reward = 16,

    /// <summary>A window is shown.</summary>
    UI = 32,

    /// <summary>A level is being played.</summary>
    CORE = 64,
}

/// <summary>A campaign whose disposal can be postponed.</summary>
public interface IHoldable
{
    /// <summary>Postpones disposal until the result is disposed. Holds of the same flag are counted.</summary>
    IDisposable Hold(ContentMutex flag);
}

/// <summary>Lists the running campaigns of one kind.</summary>
public interface ILiveCampaigns
{
    IEnumerable<IHoldable> LiveModels { get; }
}
