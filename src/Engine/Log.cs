namespace Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>The one log. A line starts with the module's tag: <c>[Profile] …</c>.</summary>
public static class Log
{
    /// <summary>Who writes lines down: the console, a file, a test. Without one, errors go to the console.</summary>
    public static event Action<LogLevel, string, Exception?>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text, null);

    public static void Warning(string text) => Write(LogLevel.Warning, text, null);

    public static void Error(string text, Exception? why = null) => Write(LogLevel.Error, text, why);

    /// <summary>Runs a hook whose failure must not stop the loop. Cancellation is an ordinary end.</summary>
    public static void Guard(Action hook)
    {
        try
        {
            hook();
        }
        catch (OperationCanceledException) { }
        catch (Exception why)
        {
            Error($"{hook.Target?.GetType().Name}.{hook.Method.Name}: {why.Message}", why);
        }
    }

    static void Write(LogLevel level, string text, Exception? why)
    {
        if (Written is { } written)
            written(level, text, why);
        else if (level == LogLevel.Error)
            Console.Error.WriteLine(why == null ? text : $"{text}\n{why}");
    }
}
