namespace Month;

/// <summary>Sums up what several players earned, spent, won and reached.</summary>
static class Economy
{
    const int Chapter = 50;

    public static IEnumerable<string> Describe(string who, List<Diary> diaries)
    {
        if (diaries.Count == 0)
            yield break;
        var attempts = diaries.SelectMany(diary => diary.Attempts).ToList();
        var days = diaries.Sum(diary => diary.Day);
        var waits = diaries.SelectMany(diary => diary.Waits).Order().ToList();
        yield return $"{who}: {diaries.Count}. Levels won a day: {attempts.Count(one => one.IsWon) / (double)days:0.0} in "
            + $"{attempts.Count / (double)days:0.0} attempts. Visits ended for want of lives: {waits.Count} of "
            + $"{diaries.Sum(diary => diary.Coins.Count)}, {waits.ElementAtOrDefault(waits.Count / 2)} minutes before the next life";
        yield return $"{who}, coins for each: {Sum(diary => diary.Earnings)}";
        yield return $"{who}, boosters for each: {Sum(diary => diary.Boosters)}";
        yield return $"{who}, attempts won without playing on: {Group(attempts, one => $"chapter {1 + (one.Level - 1) / Chapter} {one.Player}", WinsOf)}";
        yield return $"{who}, most attempts at a level: "
            + string.Join(
                ", ",
                diaries
                    .SelectMany(diary => diary.Attempts.CountBy(one => one.Level))
                    .OrderByDescending(level => level.Value)
                    .Take(8)
                    .Select(level => $"{level.Value} at {level.Key}")
            );
        yield return $"{who}, events: {Group(diaries.SelectMany(diary => diary.Progress), run => run.Key.Split(' ')[0], ReachOf)}";

        string Sum(Func<Diary, Dictionary<string, int>> sums) =>
            string.Join(
                ", ",
                diaries
                    .SelectMany(sums)
                    .GroupBy(one => one.Key, one => one.Value)
                    .Select(source => (source.Key, Mean: source.Sum() / (double)diaries.Count))
                    .OrderByDescending(source => source.Mean)
                    .Select(source => $"{source.Mean:0.#} {source.Key}")
            );
    }

    static string Group<T>(IEnumerable<T> all, Func<T, string> name, Func<List<T>, string> describe) =>
        string.Join(
            "; ",
            all.GroupBy(name).OrderBy(group => group.Key).Select(group => $"{group.Key} {describe([.. group])}")
        );

    static string WinsOf(List<Attempt> attempts) =>
        $"{attempts.Count(one => one is { IsWon: true, IsLost: false }) / (double)attempts.Count:0 %} of {attempts.Count}";

    static string ReachOf(List<KeyValuePair<string, double>> runs) =>
        $"{runs.Count(run => run.Value >= 1)} of {runs.Count} finished, {runs.Average(run => run.Value):0 %} on average";
}
