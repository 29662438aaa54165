namespace Core.Analytics;

/// <summary>Takes what the game tells about itself. While no service is bound to it, nothing is told.</summary>
public abstract class QMX
{
    public abstract void LogEvent(string name, Properties properties);

    /// <summary>Told with every event from now on; without a value, no more.</summary>
    public abstract void SetParameter(string name, object? value);
}
