namespace Engine;

/// <summary>The game's log. Each line starts with its module's tag: <c>[Profile] …</c>.</summary>
public static class Log
{
    [ThreadStatic]
    static List<string>? _collected;

    /// <summary>Raised for every line. Without a subscriber, errors go to the console.</summary>
    public static event Action<LogLevel, string, Exception?>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text, null);

    public static void Warning(string text) => Write(LogLevel.Warning, text, null);

    public static void Error(string text, Exception? ex = null) => Write(LogLevel.Error, text, ex);

    /// <summary>Runs an action and logs any exception other than cancellation.</summary>
    public static void Guard(Action hook)
    {
        try
        {
            hook();
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            Error($"{hook.Target?.GetType().Name}.{hook.Method.Name}: {ex.Message}", ex);
        }
    }

    /// <summary>Runs an action and returns the errors that it would have logged, for the caller to report.</summary>
    public static List<string> CollectErrors(Action action)
    {
        var outer = _collected;
        var errors = _collected = [];
        try
        {
            action();
            return errors;
        }
        finally
        {
            _collected = outer;
        }
    }

    static void Write(LogLevel level, string text, Exception? ex)
    {
        if (level == LogLevel.Error && _collected != null)
            _collected.Add(text);
        else if (Written is { } written)
            written(level, text, ex);
        else if (level == LogLevel.Error)
            Console.Error.WriteLine(ex == null ? text : $"{text}\n{ex}");
    }
}
