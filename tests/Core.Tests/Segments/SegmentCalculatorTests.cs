using Xunit;

namespace Core.Tests.Segments;

public class SegmentCalculatorTests
{
    // "-" is a segment without a bound; an empty string is no segment.
    [Theory]
    [InlineData("", "<10", "<50", "[0;10)")]
    [InlineData("<10", "<50", "-", "[10;50)")]
    [InlineData("<50", "-", "", "[50;Infinity]")]
    [InlineData("", ">=50", ">=10", "[50;Infinity)")]
    [InlineData(">=50", ">=10", "-", "[10;50)")]
    [InlineData(">=10", "-", "", "[0;10)")]
    [InlineData("<=10", "<50", "-", "(10;50)")]
    [InlineData(">10", "==5", "-", "[5;5]")]
    [InlineData(">10", "!=5", "-", "]5;5[")]
    public void A_segment_is_named_after_its_bounds(string prev, string curr, string next, string interval) =>
        Assert.Equal("Stage" + interval, SegmentCalculator.Calculate(List(prev), List(curr), List(next)));

    [Fact]
    public void Without_neighbours_a_list_has_no_name() =>
        Assert.Equal("None", SegmentCalculator.Calculate(null, List("<10"), null));

    [Fact]
    public void A_segment_looks_past_neighbours_with_the_same_bound()
    {
        var first = new Segment([new RequirementStage("<10")], null);
        var second = new Segment([new RequirementStage("<50"), new RequirementRank("<3")], first);
        var third = new Segment(
            [new RequirementStage("<50"), new RequirementRank("<7"), new RequirementHidden()],
            second
        );
        Assert.Equal("Stage[10;50)_Rank[3;7)", SegmentCalculator.Calculate(third));
        Assert.Equal("None", SegmentCalculator.Calculate(new Segment([new RequirementHidden()], first)));
        Assert.Equal(
            "Stage[10;Infinity]",
            SegmentCalculator.Calculate(new Segment([new RequirementDISABLED()], first))
        );
    }

    [Theory]
    [InlineData("Offer_A[0;5)_B[0;7)", "Offer_A[0;5)", "Offer_B[0;7)")]
    [InlineData("A[0;5)_AB[0;7)", "A[0;5)", "AB[0;7)")]
    [InlineData("A[0;5)", "A[0;5)")]
    public void A_common_prefix_is_written_once(string name, params string[] parts) =>
        Assert.Equal(name, SegmentCalculator.PostProcess(parts));

    static List<IRequirement>? List(string bound) =>
        bound switch
        {
            "" => null,
            "-" => [new RequirementDISABLED()],
            _ => [new RequirementDISABLED(), new RequirementStage(bound)],
        };

    sealed record Segment(IReadOnlyList<IRequirement>? Requirements, ISegment? Prev) : ISegment
    {
        public ISegment? Next => null;
    }

    [JsonPolymorph]
    sealed class RequirementStage : Requirement<int>
    {
        public RequirementStage(string bound) => Json.PopulateObject(Bound(bound), this);
    }

    [JsonPolymorph]
    sealed class RequirementRank : Requirement<int>
    {
        public RequirementRank(string bound) => Json.PopulateObject(Bound(bound), this);
    }

    [JsonPolymorph]
    sealed class RequirementHidden : Requirement<int>, ISegmentRequirement
    {
        public bool ExcludeFromID => true;
    }

    static string Bound(string text)
    {
        var digits = text.IndexOfAny([.. "0123456789"]);
        return $$"""{"Operator":"{{text[..digits]}}","Value":{{text[digits..]}}}""";
    }
}
