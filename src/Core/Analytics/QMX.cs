namespace Core.Analytics;

/// <summary>Receives the game's analytics events. Optional: without a binding, nothing is sent.</summary>
public abstract class QMX
{
    public abstract void LogEvent(string name, Properties properties);

    /// <summary>Sets a parameter that is sent with every event; <c>null</c> removes it.</summary>
    public abstract void SetParameter(string name, object? value);
}
