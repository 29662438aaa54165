using System.Text.RegularExpressions;

namespace Month;

/// <summary>
/// Reads the log while the game is handed damaged input. A refusal must be one warning or error that an engineer can
/// act on: a line that says what was refused, where and why.
/// </summary>
sealed partial class Inspector : IDisposable
{
    const int MaxLength = 500;

    /// <summary>The starts of warnings about ordinary events, such as each attempt of a request.</summary>
    static readonly string[] Narrators =
    [
        "[ActionQueue]",
        "[Advert]",
        "[Digger] generation attempts",
        "[Process]",
        "[Purchase] Failure with reason: UserCancelled",
        "[Request]",
        "[Session]",
    ];

    readonly Diary _diary;
    readonly Func<string> _cause;
    readonly HashSet<string> _complaints = [];
    readonly HashSet<string> _usual = [];
    readonly List<string> _lines = [];
    readonly Lock _lock = new();

    /// <param name="cause">Describes what was last done to the game.</param>
    public Inspector(Diary diary, Func<string> cause)
    {
        (_diary, _cause) = (diary, cause);
        Log.Written += OnLogWritten;
    }

    /// <summary>How often each kind of warning and error was logged because of the damage.</summary>
    public SortedDictionary<string, int> Refusals { get; } = new(StringComparer.Ordinal);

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
        Complain(place, $"{cause.GetType().Name} in {place}: {message}");
    }

    /// <summary>Accepts the lines so far as those that undamaged input causes too.</summary>
    public void LearnUsual()
    {
        foreach (var line in TakeLines())
            _usual.Add(KindOf(line));
    }

    /// <summary>
    /// Returns the warnings and errors since the last call, after a look at how each reads. Lines that belong to one
    /// refusal count as one.
    /// </summary>
    /// <param name="inputs">The damaged inputs, since one line may explain several.</param>
    public List<string> Read(int inputs = 1)
    {
        var lines = TakeLines().FindAll(line => !_usual.Contains(KindOf(line)));
        foreach (var line in lines)
        {
            Refusals[KindOf(line)] = Refusals.GetValueOrDefault(KindOf(line)) + 1;
            Check(line, inputs);
        }
        return [.. lines.Where(line => !Companion().IsMatch(line)).DistinctBy(SubjectOf).DistinctBy(ReasonOf)];
    }

    /// <summary>Complains if there are more refusals than damaged inputs.</summary>
    public void Count(int inputs)
    {
        var lines = Read(inputs);
        if (lines.Count > inputs)
            Complain(
                string.Concat(lines.Select(KindOf)),
                $"{inputs} inputs, but {lines.Count} refusals:\n    {string.Join("\n    ", lines)}"
            );
    }

    /// <summary>Complains of a line that an engineer could not act on.</summary>
    public void Check(string line, int inputs = 1)
    {
        var reason =
            line.Contains('\n') && !Quote().IsMatch(line) ? "has several lines"
            : line.IndexOf('\n') < 0 && line.Length > MaxLength * inputs ? "is too long"
            : !Tag().IsMatch(line) ? "does not name its module"
            : RawText().IsMatch(line) ? "quotes an exception"
            : null;
        if (reason != null)
            Complain(reason + KindOf(line), $"A refusal {reason}: {line}");
    }

    public void Complain(string kind, string text)
    {
        if (_complaints.Add(kind))
            _diary.Complain($"{_cause()}: {text}");
    }

    public void Dispose() => Log.Written -= OnLogWritten;

    /// <summary>Returns a line without its names and numbers.</summary>
    static string KindOf(string line) => Detail().Replace(line.Split('\n')[0], "…");

    /// <summary>Matches the frame that names the cause, which for a wait without an end is the one that waits.</summary>
    [GeneratedRegex(@"[/\\](?:src|tests)[/\\](?!Engine\.Testing)(\S+:line \d+)")]
    private static partial Regex OwnFrame();

    [GeneratedRegex(@"^\w+ \[[^\]]+\]|: no localization for key: ")]
    private static partial Regex Tag();

    [GeneratedRegex(
        "Object reference|was out of range|outside the bounds|cannot be null|must be non-negative|Sequence contains"
            + "|Nullable object|Unable to cast|was not present in the dictionary"
            + "|Parameter '|target of an invocation|must be less than or equal|Specified argument"
    )]
    private static partial Regex RawText();

    [GeneratedRegex("""'[^']*'|"[^"]*"|-?\d[\d.,:E+]*""")]
    private static partial Regex Detail();

    /// <summary>
    /// Matches what is logged beside the line that names the cause: each repair from a backup, a copy of a profile with
    /// unknown members, bundles that fail before their campaign does, the parser of the top players, and each campaign
    /// without a content server.
    /// </summary>
    [GeneratedRegex(
        @"^Error \[Backup\] restored$|^Warning \[Profile\] .* has unknown members|^Error \[(Assets|[LE]C)\] (\S+/|The asset)"
            + @"|^Warning \[Curtain\] Only|^Warning \[Leaderboard\] Parse global top FAILURE|^\w+ \[[LE]C\] \S+ - Catalog loading failure"
    )]
    private static partial Regex Companion();

    /// <summary>Matches lines below which the refused reply follows as it came.</summary>
    [GeneratedRegex(@"^Warning \[(Leaderboard|Kestrane)\] .*FAILURE", RegexOptions.IgnoreCase)]
    private static partial Regex Quote();

    /// <summary>
    /// Matches the campaign of a line. Each step that a campaign's loading gives up logs one, and so does each key that one
    /// damaged bracket moves into another object.
    /// </summary>
    [GeneratedRegex(@"^\w+ \[[LE]C\] \S+( - \w+(?= isn't supported))?|^Error \[Campaigns\] \S+(?=: \w+ has no key)")]
    private static partial Regex Campaign();

    static string SubjectOf(string line) => Campaign().Match(line) is { Success: true } match ? match.Value : line;

    /// <summary>Returns a line without its campaign. A wrong address or list stops several for the same reason.</summary>
    static string ReasonOf(string line) =>
        Campaign().Match(line) is { Success: true } match ? KindOf(line[match.Length..]) : line;

    List<string> TakeLines()
    {
        lock (_lock)
        {
            List<string> lines = [.. _lines];
            _lines.Clear();
            return lines;
        }
    }

    void OnLogWritten(LogLevel level, string text, Exception? reason)
    {
        if (level == LogLevel.Info || level == LogLevel.Warning && Narrators.Any(text.StartsWith))
            return;
        if (reason != null && IsAccident(reason))
            Report(reason);
        lock (_lock)
            _lines.Add(reason == null ? $"{level} {text}" : $"{level} {text}\n{reason}");
    }
}
