using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Month;

/// <summary>Plays several seeds, each in a process of its own because a process holds one game, and sums them up.</summary>
static class Survey
{
    /// <summary>What it costs to play on after a loss. A player with less is short of coins.</summary>
    static readonly int ShortOfCoins = (int)
        Json.Parse(File.ReadAllText(Content.Find().PathOf("configs/BalanceConfig.json")))
            .SelectToken("ReviveSettings.RevivePrices[0].Amount")!;

    /// <summary>How often the coins of a player who never buys may pay for playing on.</summary>
    const int MaxPaidRevives = 10;

    static readonly JsonSerializerOptions Format = new()
    {
        PreferredObjectCreationHandling = JsonObjectCreationHandling.Populate,
    };

    /// <summary>Gives each seed another time zone and place in the calendar, and lets every second one buy.</summary>
    public static List<(Habits Habits, Diary Diary)> Play(Habits common, string[] arguments)
    {
        var all = Enumerable
            .Range(0, common.Seeds)
            .Select(i =>
                common with
                {
                    Seed = common.Seed + i,
                    Zone = -11 + 24 * i / (common.Seeds - 1),
                    Wait = common.Wait + 28 * i / common.Seeds,
                    Buys = common.Buys || i % 2 == 1,
                }
            )
            .ToList();
        var diaries = new Diary[all.Count];
        var next = -1;
        Parallel.For(0, common.Jobs, _ =>
        {
            for (var i = Interlocked.Increment(ref next); i < all.Count; i = Interlocked.Increment(ref next))
                diaries[i] = PlayApart(all[i], arguments);
        });
        return [.. all.Zip(diaries)];
    }

    public static void Write(Diary diary, string file) =>
        File.WriteAllText(file, JsonSerializer.Serialize(diary, Format));

    /// <summary>Prints what was met and what went wrong, and returns the number of complaints.</summary>
    /// <param name="mustMeetAll">Whether it is a complaint that none of the players met something.</param>
    public static int Summarize(List<(Habits Habits, Diary Diary)> stays, bool mustMeetAll)
    {
        var met = stays.SelectMany(stay => stay.Diary.Met).CountBy(name => name).ToDictionary();
        var missed = Repertoire.Read().Select(sight => sight.ToString()).Except(met.Keys).ToList();
        var counted = met.Select(one => stays.Count == 1 ? one.Key : $"{one.Key} {one.Value}");
        List<string> complaints =
        [
            .. stays.SelectMany(stay => stay.Diary.Complaints.Select(text => $"Seed {stay.Habits.Seed}. {text}")),
            .. JudgeCoins(stays),
            .. Repertoire.Describe("Met, though it should be dormant", Repertoire.Dormant.Where(met.ContainsKey)),
            .. Repertoire.Describe("Never met", mustMeetAll ? missed : []),
        ];
        string[] paragraphs =
        [
            .. Repertoire.Describe(stays.Count == 1 ? "Met" : "Met in so many seeds", counted),
            .. Repertoire.Describe("Dormant as shipped", Repertoire.Dormant),
            .. Repertoire.Describe("Not met", missed.Concat(Repertoire.Windows().Except(met.Keys))),
            .. stays.Select(stay => Describe(stay.Habits, stay.Diary)),
            .. Economy.Describe("Buyers", [.. stays.Where(stay => stay.Habits.Buys).Select(stay => stay.Diary)]),
            .. Economy.Describe("Others", [.. stays.Where(stay => !stay.Habits.Buys).Select(stay => stay.Diary)]),
            DescribeHomecomings([.. stays.SelectMany(stay => stay.Diary.Homecomings)]),
            .. complaints,
            $"{stays.Sum(stay => stay.Diary.Coins.Count)} visits, {stays.Sum(stay => stay.Diary.Kills)} kills, {complaints.Count} complaints",
        ];
        foreach (var paragraph in paragraphs)
            Console.WriteLine($"\n{paragraph}");
        return complaints.Count;
    }

    /// <summary>The coins of players who never buy must not pile up, or playing on would cost them nothing.</summary>
    /// <remarks>Whether one of them still runs short is mostly luck, so the balances count.</remarks>
    static IEnumerable<string> JudgeCoins(List<(Habits Habits, Diary Diary)> stays)
    {
        var balance = stays
            .Where(stay => stay.Habits is { Buys: false, HasFaults: false, Days: >= 28 })
            .SelectMany(stay => stay.Diary.Coins.Skip(stay.Diary.Coins.Count / 2))
            .DefaultIfEmpty()
            .Average();
        if (balance > MaxPaidRevives * ShortOfCoins)
            yield return $"Players who never buy had {balance:0} coins on average after the middle of the month";
    }

    static string Describe(Habits habits, Diary diary) =>
        $"Seed {habits.Seed} (zone={habits.Zone} wait={habits.Wait} buys={habits.Buys}): level {diary.Level}, "
        + $"{diary.Coins.LastOrDefault()} coins at the end, {diary.Coins.DefaultIfEmpty().Max()} at most, "
        + $"short after {diary.Coins.Count(coins => coins < ShortOfCoins)} of {diary.Coins.Count} visits. Coins: "
        + string.Join(", ", diary.Earnings.OrderByDescending(one => one.Value).Select(one => $"{one.Value} {one.Key}"));

    static string DescribeHomecomings(List<Homecoming> all)
    {
        if (all.Count == 0)
            return "Nobody came home";
        return $"Returns home: {all.Count}. Windows that came by themselves: {Spread(home => home.Announcements.Count)}. "
            + $"Results and prizes: {Spread(home => home.Results.Count)}. "
            + $"Clicks until the next level: {Spread(home => home.Clicks)}";

        string Spread(Func<Homecoming, int> figure)
        {
            var sorted = all.Select(figure).Order().ToList();
            return $"median {sorted[sorted.Count / 2]}, one in ten {sorted[sorted.Count * 9 / 10]}, most {sorted[^1]}";
        }
    }

    static Diary PlayApart(Habits habits, string[] arguments)
    {
        var file = Path.GetTempFileName();
        string[] own =
        [
            "seeds=1",
            $"seed={habits.Seed}",
            $"zone={habits.Zone}",
            $"wait={habits.Wait}",
            $"buys={habits.Buys}",
            $"diary={file}",
        ];
        // The path of this process may be that of "dotnet".
        var program = Path.ChangeExtension(typeof(Survey).Assembly.Location, null);
        using var process = Process.Start(program, [.. arguments, .. own]);
        process.WaitForExit();
        var text = File.ReadAllText(file);
        File.Delete(file);
        return text == ""
            ? new() { Complaints = { $"The game crashed with code {process.ExitCode}" } }
            : JsonSerializer.Deserialize<Diary>(text, Format)!;
    }
}
