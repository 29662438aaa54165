namespace Engine.Testing;

/// <summary>Collects logged errors until it is disposed.</summary>
public sealed class LoggedErrors : IDisposable
{
    public readonly List<string> Texts = [];

    /// <summary>The exceptions that were logged with a stack trace.</summary>
    public readonly List<Exception> Traces = [];

    public LoggedErrors() => Log.Written += Keep;

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogLevel level, string text, Exception? ex)
    {
        if (level != LogLevel.Error)
            return;
        Texts.Add(text);
        if (ex != null)
            Traces.Add(ex);
    }
}
