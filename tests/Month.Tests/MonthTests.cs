using Xunit;

namespace Month.Tests;

public class MonthTests
{
    [Fact]
    public void A_newcomer_plays_the_first_days()
    {
        var diary = Stay.Play(new() { Days = 2 });

        AssertNoComplaints(diary);
        Assert.InRange(diary.Level, 8, 40);
    }

    /// <summary>Each event lasts at least four days, so these stretches meet all of the calendar's four weeks.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(4, false)]
    [InlineData(8, true)]
    [InlineData(12, false)]
    [InlineData(16, true)]
    [InlineData(20, false)]
    [InlineData(24, false)]
    public void A_veteran_drops_in(int day, bool hasFaults)
    {
        var habits = new Habits
        {
            Seed = day,
            Wait = day,
            Level = 76,
            Days = 1,
            Visits = 2,
            Buys = true,
            Kills = hasFaults,
            Servers = hasFaults,
            Monkey = hasFaults,
        };

        AssertNoComplaints(Stay.Play(habits));
    }

    [Fact]
    public void Damaged_input_is_refused_readably_or_does_no_harm() =>
        AssertNoComplaints(Trials.Run(count: 300, seed: 1));

    static void AssertNoComplaints(Diary diary) =>
        Assert.True(diary.Complaints.Count == 0, string.Join('\n', diary.Complaints));
}
