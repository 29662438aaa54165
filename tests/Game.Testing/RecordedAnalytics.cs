namespace Game.Testing;

/// <summary>Records analytics calls, for tests that run without the whole game.</summary>
public class RecordedAnalytics : QMX
{
    public List<(string Name, Properties Properties)> Events { get; } = [];
    public Properties UserProperties { get; } = [];
    public Dictionary<string, object?> Parameters { get; } = [];
    public bool Active => true;
    public bool VerboseLogs => false;

    public bool Switch() => throw new NotSupportedException();

    public bool Verbose() => throw new NotSupportedException();

    public void SetProperty(string property, object? value) => UserProperties.Merge(property, value);

    public void SetProperties(Properties properties) => UserProperties.Merge(properties);

    public void SetParameter(string parameter, object? value) => Parameters[parameter] = value;

    public void SetParameters(Properties parameters)
    {
        foreach (var (key, value) in parameters)
            SetParameter(key, value);
    }

    public void LogEvent(string name, Properties? properties = null) => Events.Add((name, properties?.Clone() ?? []));

    public void Reinit(string userID, string? userSeed) => UserProperties.Clear();
}
