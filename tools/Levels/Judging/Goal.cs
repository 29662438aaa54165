namespace Levels.Judging;

/// <summary>What the levels of the curve should reach together, and what they do.</summary>
/// <param name="Offenders">The levels to change first if the goal is missed.</param>
sealed record Goal(string Text, string Reached, bool IsMet, IEnumerable<JudgedLevel> Offenders)
{
    /// <summary>The number of levels after which a board may return.</summary>
    public const int MinBoardGap = 60;

    const int FirstThinking = 21;

    public override string ToString()
    {
        var levels = IsMet ? "" : string.Join(' ', Offenders.Select(level => level.Number));
        return $"{(IsMet ? " " : "!")} {Text}: {Reached}{(levels == "" ? "" : $" ({levels})")}";
    }

    public static IEnumerable<Goal> Check(IReadOnlyList<JudgedLevel> curve)
    {
        var levels = curve.Where(level => level.Number >= FirstThinking).ToList();
        return levels.Count == 0 ? [] : [.. CheckThought(levels), .. CheckRhythm(levels), .. CheckBoards(curve)];
    }

    static IEnumerable<Goal> CheckThought(List<JudgedLevel> levels)
    {
        const int Gap = 30,
            Fair = 80,
            Often = 50;
        var taps = levels.Sum(level => level.Verdict.Taps);
        yield return AtLeast(
            25,
            "taps that matter",
            levels.Sum(level => level.Verdict.Taps * level.Verdict.Stakes) / taps
        );
        var flat = levels.FindAll(level => level.Verdict.Stakes == 0);
        yield return AtMost(15, "levels without such a tap", 100.0 * flat.Count / levels.Count, flat);
        yield return AtLeast(
            95,
            "the thoughtful player wins",
            levels.Average(level => level.Verdict.Rating.Thoughtful)
        );
        var unfair = levels.FindAll(level => level.Verdict.Rating.Thoughtful < Fair);
        yield return None($"levels in which he wins less than {Fair} %", unfair);
        var rewarding = levels.Count(level => level.Verdict.Rating.Thoughtful - level.Verdict.Rating.Hasty >= Gap);
        yield return AtLeast(
            60,
            $"levels in which he beats the hasty one by {Gap} points",
            100.0 * rewarding / levels.Count
        );
        var idle = levels.FindAll(level =>
            level.Recipe is { IsEasy: false } && level.Verdict.Rating.Thoughtless > Often
        );
        yield return None("levels to think in that random taps win more often than not", idle);
        var uses = levels.SelectMany(level => level.Verdict.Mechanics.Values).ToList();
        yield return AtLeast(
            60,
            "mechanics that matter",
            100.0 * uses.Count(matters => matters) / Math.Max(1, uses.Count),
            levels.Where(level => level.Verdict.Mechanics.Values.Contains(false))
        );
    }

    /// <summary>The careful player should lose more and more of the hard levels, but no rest, which even random taps win.</summary>
    static IEnumerable<Goal> CheckRhythm(List<JudgedLevel> levels)
    {
        const int First = 85,
            Last = 60,
            Restful = 95,
            RestfulAtRandom = 50;
        var hard = levels
            .Where(level => level.Recipe!.IsHard)
            .GroupBy(level => level.Recipe!.Chapter, level => level.Verdict.Rating.Careful)
            .Select(chapter => Math.Round(chapter.Average()))
            .ToList();
        if (hard.Count > 0)
            yield return new(
                $"hard levels that the careful player wins, by chapter: from at least {First} to at most {Last} %",
                string.Join(' ', hard),
                hard[0] >= First && hard[^1] <= Last,
                []
            );
        var rests = levels.FindAll(level => level.Recipe is { IsEasy: true });
        if (rests.Count == 0)
            yield break;
        yield return AtLeast(
            Restful,
            "rests that he wins",
            rests.Average(level => level.Verdict.Rating.Careful),
            rests.Where(level => level.Verdict.Rating.Careful < Restful)
        );
        yield return AtLeast(
            RestfulAtRandom,
            "rests that random taps win",
            rests.Average(level => level.Verdict.Rating.Thoughtless),
            rests.Where(level => level.Verdict.Rating.Thoughtless < RestfulAtRandom)
        );
    }

    static IEnumerable<Goal> CheckBoards(IReadOnlyList<JudgedLevel> curve)
    {
        const int MinBoards = 130,
            MaxUses = 5,
            SetPieceStep = 10;
        var boards = curve.GroupBy(level => level.Board).Select(board => board.ToList()).ToList();
        yield return new($"different boards: at least {MinBoards}", $"{boards.Count}", boards.Count >= MinBoards, []);
        var overused = boards.SelectMany(board => board.Skip(MaxUses));
        yield return None($"levels on a board that {MaxUses} others have", overused);
        var early = boards
            .SelectMany(board => board.Zip(board.Skip(1)))
            .Where(pair => pair.Second.Number < pair.First.Number + MinBoardGap)
            .Select(pair => pair.Second);
        yield return None($"boards that return within {MinBoardGap} levels", early);
        var shared = boards
            .Where(board => board.Count > 1)
            .SelectMany(board => board.Where(level => level.Number % SetPieceStep == 0));
        yield return None("set pieces on a board that others use", shared);
    }

    static Goal None(string what, IEnumerable<JudgedLevel> offenders)
    {
        var levels = offenders.OrderBy(level => level.Number).ToList();
        return new($"{what}: none", $"{levels.Count}", levels.Count == 0, levels);
    }

    static Goal AtLeast(int goal, string what, double value, IEnumerable<JudgedLevel>? offenders = null) =>
        new($"{what}: at least {goal} %", $"{value:0} %", Math.Round(value) >= goal, offenders ?? []);

    static Goal AtMost(int goal, string what, double value, IEnumerable<JudgedLevel> offenders) =>
        new($"{what}: at most {goal} %", $"{value:0} %", Math.Round(value) <= goal, offenders);
}
