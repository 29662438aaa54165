using Xunit;

namespace Core.Tests.Common;

public class CollectionExtensionsTests
{
    static readonly string[] Letters = ["a", "b", "c", "d"];

    [Theory]
    [InlineData(0, 2, "bcad")]
    [InlineData(3, 1, "adbc")]
    [InlineData(1, 4, "abcd")]
    [InlineData(-1, 0, "abcd")]
    public void Move_shifts_the_elements_in_between(int from, int to, string expected)
    {
        var list = Letters.ToList();
        list.Move(from, to);
        Assert.Equal(expected, string.Concat(list));
    }

    [Fact]
    public void Interleave_takes_one_of_each_until_all_have_run_out()
    {
        int[]? missing = null;
        Assert.Equal([1, 4, 5, 2, 6, 3], new[] { 1, 2, 3 }.Interleave([4], missing, [5, 6]));
    }

    [Fact]
    public void Weights_decide_how_often_an_element_is_drawn()
    {
        var random = new Random(7);
        var weights = new Dictionary<string, float>
        {
            ["a"] = 1,
            ["b"] = 0,
            ["c"] = 3,
            ["d"] = 0,
        };
        var counts = Enumerable.Range(0, 4000).CountBy(_ => Letters.Random(l => weights[l], random)!).ToDictionary();

        Assert.Equal(["a", "c"], counts.Keys.Order());
        Assert.InRange(counts["a"], 900, 1100);
    }

    [Fact]
    public void Excluding_makes_distinct_elements_equally_likely()
    {
        List<string> list = ["a", "a", "a", "b"];
        Assert.Null(list.Random(["a", "b"]));
        Assert.Equal("b", list.Random(["a"]));
        Assert.InRange(Enumerable.Range(0, 4000).Count(_ => list.Random([]) == "b"), 1800, 2200);
    }

    // Stored seeds must produce the same shelves and leaderboards in every later version.
    [Fact]
    public void A_seed_shuffles_the_same_way_for_ever()
    {
        Assert.Equal([4, 1, 2, 0, 3, 5], Enumerable.Range(0, 6).ToList().Shuffle(new Random(42)));
        Assert.Equal([0, 1, 3, 4, 2, 5], Enumerable.Range(0, 6).ToArray().Shuffle(new Random(42), 2, 3));
    }

    [Fact]
    public void Resize_cuts_or_fills_the_end()
    {
        var next = 10;
        List<int> list = [1, 2, 3];
        list.Resize(5, () => next++);
        Assert.Equal([1, 2, 3, 10, 11], list);
        list.Resize(1);
        Assert.Equal([1], list);
    }
}
