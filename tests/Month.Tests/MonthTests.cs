/*
 * Plays simulated stays through `Stay.Play` and damaged input through `Trials`, and judges both by
 * the complaints in the `Diary` they return. The longest test starts with a newcomer's two days,
 * then arranges a short stay for each sight of the `Repertoire` that has not been met, apart from
 * those of the kind `Finish`. The others cover a veteran under kills and random input, and make
 * sure that a run without damage is not taken for a pass.
 */
using Xunit;

namespace Month.Tests;

public class MonthTests
{
    /// <summary>The level at which everything is unlocked.</summary>
    const int Veteran = 76;

    const int MaxAttempts = 12;

    /// <summary>Playing events to their end takes weeks, and is left to the whole month.</summary>
    [Fact]
    public void The_first_days_and_short_stretches_meet_every_event_offer_and_tutorial()
    {
        var newcomer = Stay.Play(new() { Days = 2 });
        AssertNoComplaints(newcomer);
        Assert.InRange(newcomer.Level, 8, 50);

        var met = newcomer.Met;
        foreach (var (index, sight) in Repertoire.Read().Where(sight => sight.Kind != Repertoire.Finish).Index())
        {
            // Sights met by chance in earlier stays are in `met` too and cost no attempt.
            var name = sight.ToString();
            // A player can miss a tutorial for good, for example by doing what it teaches before it is shown.
            for (var attempt = 0; attempt < MaxAttempts && !met.Contains(name); attempt++)
            {
                // The seed differs for each pair of sight and attempt: index 3 and attempt 2 give
                // 3 * 12 + 2 = 38. A sight without a level of its own is looked for at level 76.
                var habits = new Habits
                {
                    Seed = index * MaxAttempts + attempt,
                    Wait = sight.Day,
                    Level = sight.Level ?? Veteran,
                    Levels = 1,
                    Days = 1,
                    Visits = 5,
                    Buys = true,
                };
                var diary = Stay.Play(habits, until: diary => diary.Met.Contains(name));
                AssertNoComplaints(diary, habits);
                met.UnionWith(diary.Met);
            }
            Assert.Contains(name, met);
        }
    }

    [Theory]
    [InlineData(8)]
    [InlineData(16)]
    public void A_veteran_loses_nothing_to_kills_servers_and_fumbling(int day)
    {
        var habits = new Habits
        {
            Seed = day,
            Wait = day,
            Level = Veteran,
            Days = 1,
            Buys = true,
            Kills = true,
            Servers = true,
            Monkey = true,
        };

        AssertNoComplaints(Stay.Play(habits));
    }

    [Fact]
    public void Damaged_input_is_refused_readably_or_does_no_harm() =>
        AssertNoComplaints(Trials.Run(count: 300, seed: 1));

    [Fact]
    public void Damaging_nothing_is_no_success()
    {
        // An empty diary would pass the test above, so a run limited to "figures" must report
        // exactly one complaint here.
        Assert.Contains("links", Assert.Single(Trials.Run(count: 300, seed: 1, only: "figures").Complaints));
        Assert.Single(Trials.SweepAll(seed: 1, minutes: 1, skip: 0, only: "figures").Complaints);
    }

    /// <summary>
    /// The habits go into the message because they hold the seed and settings of the stay that
    /// failed.
    /// </summary>
    static void AssertNoComplaints(Diary diary, Habits? habits = null) =>
        Assert.True(diary.Complaints.Count == 0, $"{habits}\n{string.Join('\n', diary.Complaints)}");
}
