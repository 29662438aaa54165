namespace Levels.Judging;

/// <summary>What the levels of the curve should reach together.</summary>
static class Targets
{
    const int FirstThinking = 21;

    /// <summary>Lists each target with the value reached.</summary>
    public static IEnumerable<(string Target, string Reached, bool IsMet)> Check(IReadOnlyList<JudgedLevel> curve)
    {
        var levels = curve.Where(level => level.Number >= FirstThinking).ToList();
        if (levels.Count == 0)
            yield break;
        var taps = levels.Sum(level => level.Verdict.Taps);
        yield return AtLeast(
            "taps that matter",
            25,
            100 * levels.Sum(level => level.Verdict.Taps * level.Verdict.Stakes / 100) / taps
        );
        yield return AtMost("levels without such a tap", 15, Share(levels, level => level.Verdict.Stakes == 0));
        yield return AtLeast(
            "the thoughtful player wins",
            95,
            levels.Average(level => level.Verdict.Rating.Thoughtful)
        );
        yield return AtLeast("the same in the worst level", 80, levels.Min(level => level.Verdict.Rating.Thoughtful));
        yield return AtLeast(
            "levels where he beats the hasty one by 30 points",
            60,
            Share(levels, level => level.Verdict.Rating.Thoughtful - level.Verdict.Rating.Hasty >= 30)
        );
        var idle = levels.Count(level => level.Verdict.Rating.Thoughtless > 50);
        yield return ("levels that thoughtless taps win more often than not: at most 25", $"{idle}", idle <= 25);
        var uses = levels.SelectMany(level => level.Verdict.Mechanics.Values).ToList();
        yield return AtLeast("mechanics that matter", 60, Share(uses, matters => matters));
        foreach (var target in CheckRhythm(levels).Concat(CheckBoards(curve)))
            yield return target;
    }

    /// <summary>The careful player should lose more and more of the hard levels, but no rest.</summary>
    static IEnumerable<(string, string, bool)> CheckRhythm(List<JudgedLevel> levels)
    {
        const int First = 85,
            MinLast = 55,
            MaxLast = 60;
        var hard = levels
            .Where(level => level.Recipe!.IsHard)
            .GroupBy(level => level.Chapter, level => level.Verdict.Rating.Careful)
            .Select(chapter => chapter.Average())
            .ToList();
        if (hard.Count > 0)
            yield return (
                $"the careful player's wins in hard levels fall with each chapter, from {First} to {MinLast}-{MaxLast} %",
                string.Join(' ', hard.Select(wins => $"{wins:0}")),
                hard[0] >= First && hard[^1] is >= MinLast and <= MaxLast && hard.SequenceEqual(hard.OrderDescending())
            );
        var rests = levels.Where(level => level.IsRest).Select(level => level.Verdict.Rating.Careful).ToList();
        if (rests.Count > 0)
            yield return AtLeast("the careful player wins rests", 95, rests.Average());
    }

    static IEnumerable<(string, string, bool)> CheckBoards(IReadOnlyList<JudgedLevel> curve)
    {
        const int MinBoards = 130,
            MaxUses = 5,
            MinGap = 60,
            SetPieceStep = 10;
        var boards = curve.GroupBy(level => level.Board, level => level.Number).ToList();
        var most = boards.Max(board => board.Count());
        var gap = boards.SelectMany(board => board.Zip(board.Skip(1), (a, b) => b - a)).DefaultIfEmpty(MinGap).Min();
        var pieces = boards.Count(board => board.Count() == 1 && board.First() % SetPieceStep == 0);
        yield return ($"different boards: at least {MinBoards}", $"{boards.Count}", boards.Count >= MinBoards);
        yield return ($"levels on one board: at most {MaxUses}", $"{most}", most <= MaxUses);
        yield return ($"levels until a board returns: at least {MinGap}", $"{gap}", gap >= MinGap);
        yield return (
            $"every {SetPieceStep}th level has a board of its own",
            $"{pieces} of {curve.Count / SetPieceStep}",
            pieces >= curve.Count / SetPieceStep
        );
    }

    static double Share<T>(IReadOnlyCollection<T> items, Func<T, bool> test) =>
        100.0 * items.Count(test) / Math.Max(1, items.Count);

    static (string, string, bool) AtLeast(string what, int target, double value) =>
        ($"{what}: at least {target} %", $"{value:0} %", Math.Round(value) >= target);

    static (string, string, bool) AtMost(string what, int target, double value) =>
        ($"{what}: at most {target} %", $"{value:0} %", Math.Round(value) <= target);
}
