namespace Editor.Tests;

public class GroupFilterTests
{
    static readonly Dictionary<string, LevelsGroupData> Groups = new[] { "main_1", "daily", "main_2" }.ToDictionary(
        id => id,
        id => new LevelsGroupData { GroupID = id }
    );

    [Theory]
    [InlineData(@"_\d", "main_1 main_2")]
    [InlineData("", "")]
    [InlineData("(", "")]
    public void A_pattern_takes_the_groups_that_contain_a_match(string pattern, string taken) =>
        Assert.Equal(taken, IdsOf(new RegExpGroupFilter(pattern)));

    [Fact]
    public void A_list_takes_its_groups_in_its_own_order() =>
        Assert.Equal("main_2 daily", IdsOf(new PreDefinedGroupFilter(["main_2", "daily"])));

    static string IdsOf(IGroupFilter filter) => string.Join(' ', filter.Filter(Groups).Select(group => group.GroupID));
}
