namespace Engine.Testing;

/// <summary>Collects logged errors until it is disposed.</summary>
public sealed class LoggedErrors : IDisposable
{
    public readonly List<string> Texts = [];

    public LoggedErrors() => Log.Written += Keep;

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogLevel level, string text, Exception? ex)
    {
        if (level == LogLevel.Error)
            Texts.Add(text);
    }
}
