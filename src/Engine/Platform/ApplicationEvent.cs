namespace Engine;

/// <summary>An application life cycle event.</summary>
public enum ApplicationEvent
{
    Pause,
    Resume,
    Focus,
    Unfocus,
    Quit,
    LowMemory,
}
