/*
 * Checks the collection and range types by building small instances, changing them and comparing
 * the result with literal values. The dictionary tests are about order and null handling: a write
 * to an existing key keeps its position, and nulls drop out of the values. The range tests cover
 * rounding, stepping and the treatment of both ends. Each test builds its own objects, so no state
 * passes between them.
 */
using Xunit;

namespace Core.Tests.Common;

public class CollectionTests
{
    [Fact]
    public void An_ordered_dictionary_keeps_its_order_and_tolerates_missing_keys()
    {
        var fields = new EventFields
        {
            { "a", 1 },
            { "b", null! },
            { "c", "x" },
        };
        fields["a"] = 2;

        Assert.Null(fields["nowhere"]);
        Assert.Equal(["a", "b", "c"], fields.Keys);
        // "b" holds null, so it is listed among the keys but left out of the values.
        Assert.Equal([2, "x"], fields.Values);
        // With ignoreNulls the null does not overwrite "x", and once Cleanup has dropped "b", "x"
        // moves from index 2 to index 1.
        Assert.Equal("x", fields.Merge("c", null, ignoreNulls: true).Cleanup()[1]);
        Assert.Equal(2, fields.Count);
    }

    [Fact]
    public void Event_fields_are_culture_invariant()
    {
        Properties properties = new EventFields
        {
            { "flag", true },
            { "none", null! },
            { "third", 1 / 3f },
            { "big", 1e7f },
            { "double", 0.1 + 0.2 },
            { "count", -3L },
            { "day", DayOfWeek.Friday },
        };

        // Values are stored as text: 0.1 + 0.2 gives 0.3 rather than 0.30000000000000004, and the
        // null entry is skipped altogether.
        Assert.Equal(
            "flag True, third 0.3333333, big 1E+07, double 0.3, count -3, day Friday",
            string.Join(", ", properties.Select(p => $"{p.Key} {p.Value}"))
        );

        // Merging null under an absent key adds nothing, so the count stays at six.
        properties.Merge("count", 4).Merge("none", null);
        Assert.Equal("4", properties.Clone()["count"]);
        Assert.Equal(6, properties.Count);
        Assert.Throws<ArgumentException>(() => properties.Add("day", 1));
    }

    [Fact]
    public void An_indexed_dictionary_stays_in_the_order_it_was_sorted_into()
    {
        var board = new IndexedDictionary<string, int>
        {
            { "a", 1 },
            { "b", 5 },
            { "c", 3 },
        };
        board.Sort((x, y) => y.Value.CompareTo(x.Value));
        // Sorting is a single act, not a lasting rule: "a" now has the highest value but stays
        // last, at index 2.
        board["a"] = 9;

        Assert.Equal(["b", "c", "a"], board.Select(p => p.Key));
        Assert.Equal(new("a", 9), board.Get(2));
        // Removing a pair needs the value to match as well; "b" holds 5, not 0.
        Assert.False(board.Remove(new KeyValuePair<string, int>("b", 0)));
        Assert.True(board.Remove("b"));
        Assert.Equal(1, board.IndexOfKey("a"));
    }

    /// <summary>
    /// 2.5 rounds to 2 and 3.5 to 4. A ratio above 1 runs past the upper end (15), while -1 stops
    /// at the lower end 3 instead of giving 3 - 7 = -4.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0, 10, 2)]
    [InlineData(0.25f, 0, 14, 4)]
    [InlineData(1.5f, 0, 10, 15)]
    [InlineData(-1f, 3, 10, 3)]
    public void Whole_numbers_between_two_ends_round_to_even(float ratio, int from, int to, int expected) =>
        Assert.Equal(expected, new RangeInt(from, to).Lerp(ratio));

    [Fact]
    public void Ranges_sample_and_intersect_within_their_bounds()
    {
        // Steps count from the lower end, so 10 is not reachable with step 3. With 500 draws,
        // missing one of so few values is practically impossible.
        var drawn = Enumerable.Range(0, 500).Select(_ => new RangeInt(0, 10).Random(3)).Distinct().Order();
        Assert.Equal([0, 3, 6, 9], drawn);
        Assert.Equal([2, 3, 4], Enumerable.Range(0, 500).Select(_ => new RangeInt(2, 4).Random()).Distinct().Order());

        // Ranges that share just the single point 5 count as not intersecting.
        Assert.Null(new RangeInt(0, 5).Intersect(new(5, 9)));
        Assert.Equal("[4:5]", new RangeInt(0, 5).Intersect(new(4, 9))!.ToString());
        Assert.Equal(1_767_225_601, (new RangeLong(0, 100) + 1_767_225_601).Intersect(new(5, long.MaxValue))!.From);
        Assert.False(new RangeInt(0, 5).Contains(5.5));
    }
}
