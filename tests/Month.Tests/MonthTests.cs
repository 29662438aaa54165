using Xunit;

namespace Month.Tests;

public class MonthTests
{
    [Fact]
    public void A_newcomer_plays_the_first_days()
    {
        var diary = Stay.Play(new() { Days = 2 });

        Assert.Empty(diary.Complaints);
        Assert.InRange(diary.Level, 8, 40);
    }
}
