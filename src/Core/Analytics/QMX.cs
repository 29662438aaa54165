namespace Core.Analytics;

/// <summary>Records the game's analytics. Values are stored as culture-invariant text.</summary>
public interface QMX
{
    /// <summary>Whether events and user properties are recorded.</summary>
    bool Active { get; }

    /// <summary>Whether every event is also written to the log, in admin builds.</summary>
    bool VerboseLogs { get; }

    /// <summary>Toggles and stores <see cref="Active"/>, and returns the new value.</summary>
    bool Switch();

    /// <summary>Toggles and stores <see cref="VerboseLogs"/>, and returns the new value.</summary>
    bool Verbose();

    /// <summary>Records a property of the user.</summary>
    void SetProperty(string property, object? value);

    /// <summary>Records several properties of the user at once.</summary>
    void SetProperties(Properties properties);

    /// <summary>Sets a parameter that is sent with every later event; <c>null</c> removes it.</summary>
    void SetParameter(string parameter, object? value);

    /// <summary>Calls <see cref="SetParameter"/> for each entry.</summary>
    void SetParameters(Properties parameters);

    /// <summary>Records an event. The properties are copied, so the caller may reuse them.</summary>
    void LogEvent(string name, Properties? properties = null);

    /// <summary>Continues for another user. Unsent events are still sent under the previous user's id.</summary>
    void Reinit(string userID, string? userSeed);
}
