using System.Text.RegularExpressions;

namespace Month;

/// <summary>Watches the log while errors are expected, and complains of those that are no readable refusal.</summary>
sealed partial class Inspector : IDisposable
{
    readonly Diary _diary;
    readonly Func<string> _cause;
    readonly HashSet<string> _places = [];

    /// <param name="cause">Describes what was last done to the game.</param>
    public Inspector(Diary diary, Func<string> cause)
    {
        (_diary, _cause) = (diary, cause);
        Log.Written += OnLogWritten;
    }

    /// <summary>Returns whether an exception comes from code that did not expect its input.</summary>
    public static bool IsAccident(Exception ex) =>
        ex.GetBaseException()
            is NullReferenceException
                or IndexOutOfRangeException
                or ArgumentOutOfRangeException
                or ArgumentNullException
                or DivideByZeroException
                or OutOfMemoryException
                or TimeoutException
        && ex is not (InvalidDataException or Newtonsoft.Json.JsonException);

    /// <summary>Complains once for each place in the code.</summary>
    public void Report(Exception ex)
    {
        var cause = ex.GetBaseException();
        var place = OwnFrame().Match(cause.ToString()).Groups[1].Value;
        var message = string.Join(' ', cause.Message.Split('\n').Take(2));
        if (_places.Add(place))
            _diary.Complain($"{_cause()}: {cause.GetType().Name} in {place}: {message}");
    }

    public void Dispose() => Log.Written -= OnLogWritten;

    [GeneratedRegex(@"[/\\]src[/\\](\S+:line \d+)")]
    private static partial Regex OwnFrame();

    void OnLogWritten(LogLevel level, string text, Exception? reason)
    {
        if (level == LogLevel.Error && reason != null && IsAccident(reason))
            Report(reason);
    }
}
