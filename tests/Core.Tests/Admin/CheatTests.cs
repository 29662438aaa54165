using Xunit;

namespace Core.Tests.Admin;

public class CheatTests
{
    [Fact]
    public void Controls_notify_only_when_the_value_changes()
    {
        var changes = 0;
        var amount = new CheatItem.IncrementInt(5, wanted => Math.Min(wanted, 10), 1, 10)
        {
            OnValueChange = () => changes++,
            Action = CheatAction.Hide,
        };

        Assert.Equal(CheatAction.Hide, amount.Execute(25));
        amount.Execute(12);

        Assert.Equal((10, 1), (amount.Value, changes));
        Assert.Equal(-10, amount.GetStep(1, modified: true));
    }

    [Fact]
    public void A_choice_that_is_no_longer_offered_is_dropped()
    {
        var stage = new CheatItem.Dropdown(["one", "two"], "one", chosen => chosen);
        stage.Execute(1);
        Assert.Equal(1, stage.ValueIndex);

        stage.UpdateOptions(["one", "three"]);
        Assert.Equal(("", -1, ""), (stage.Value, stage.ValueIndex, stage.GetOptionByIndex(2)));
    }

    [Fact]
    public void Sections_sort_by_priority_then_by_header() =>
        Assert.Equal(
            ["top", "B", "a"],
            new CheatList[] { new("a", 0), new("top", 10), new("B", 0) }
                .Order()
                .Select(l => l.Header)
        );
}
