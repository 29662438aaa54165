namespace Core.Events;

/// <summary>Application lifecycle events, dispatched as <see cref="SignalEvent"/>.</summary>
public static class ApplicationEventSignal
{
    public const string INITIAL = "ApplicationEventSignal.INITIAL";
    public const string STARTUP = "ApplicationEventSignal.STARTUP";
    public const string SETUPED = "ApplicationEventSignal.SETUPED";
    public const string STARTED = "ApplicationEventSignal.STARTED";
    public const string PAUSE = "ApplicationEventSignal.PAUSE";
    public const string RESUME = "ApplicationEventSignal.RESUME";
    public const string FOCUS = "ApplicationEventSignal.FOCUS";
    public const string UNFOCUS = "ApplicationEventSignal.UNFOCUS";
    public const string QUIT = "ApplicationEventSignal.QUIT";

    /// <summary>The player's profile was reset.</summary>
    public const string FLUSH = "ApplicationEventSignal.FLUSH";
    public const string RESTART = "ApplicationEventSignal.RESTART";
    public const string CLEANUP = "ApplicationEventSignal.CLEANUP";
}
