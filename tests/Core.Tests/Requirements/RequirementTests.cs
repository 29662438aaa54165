using Engine.Testing;
using Newtonsoft.Json;
using Xunit;

namespace Core.Tests.Requirements;

public sealed class RequirementTests : IDisposable
{
    readonly HeadlessHost _host = new(project =>
    {
        CommonInstaller.Install(project);
        RequirementInstaller.Install(project);
    });

    RequirementChecker Checker => _host.Get<RequirementChecker>();
    CoinsChecker Coins =>
        (CoinsChecker)_host.Services.All<IRequirementChecker>().Single(checker => checker is CoinsChecker);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_list_names_the_first_condition_that_is_not_met()
    {
        var gate = Read(
            $$$"""
            [
              {"__type": "RequirementDeviceModel", "Value": ["{{{_host.Device.Platform.DeviceModel}}}", "Other"]},
              {"__type": "RequirementOR", "OR": [
                {"__type": "RequirementDISABLED"},
                {"__type": "RequirementAND", "AND": [
                  {"__type": "RequirementCoins", "Operator": ">=", "Value": 20},
                  {"__type": "RequirementCoins", "Operator": "MOD", "Value": 5}]}]},
              {"__type": "RequirementNOT", "NOT": {"$type": "Core.Requirements.RequirementDISABLED, Core.Requirements"}},
              {"__type": "RequirementCoins", "Operator": "<", "Value": 30},
              {"__type": "RequirementDISABLED"}
            ]
            """
        );
        Coins.Count = 25;
        Assert.IsType<RequirementDISABLED>(Checker.Test(gate));
        Coins.Count = 40;
        Assert.Equal("Coins", Checker.Test(gate)?.ToString());
        Coins.Count = 21;
        var failed = Assert.IsType<RequirementOR>(Checker.Test(gate));
        var both = Assert.IsType<RequirementAND>(failed.OR[1]);
        Assert.Equal((1, 2), (Checker.EvalCurrent<int>(both), Checker.EvalTarget<int>(both)));
        Assert.Equal((21, 20), (Checker.EvalCurrent<int>(both.AND[0]), Checker.EvalTarget<int>(both.AND[0])));
    }

    [Fact]
    public void Requirements_survive_a_round_trip()
    {
        var text = """
            [{"__type":"RequirementNOT","NOT":{"$type":"Core.Requirements.RequirementAND, Core.Requirements",
            "AND":[{"__type":"RequirementCoins","Operator":">=","Value":5}]}}]
            """.Replace("\n", "");
        Assert.Equal($$$"""{"Conditions":{{{text}}}}""", Json.Serialize(new Gate { Conditions = Read(text) }));
        Assert.Empty(RequirementInstaller.Unwritable());
    }

    [Fact]
    public void A_type_that_is_not_a_requirement_is_rejected()
    {
        const string text = """[{"__type":"RequirementNOT","NOT":{"$type":"Core.Items.ConsumablePack, Core.Items"}}]""";
        Assert.ThrowsAny<JsonException>(() => Read(text));
    }

    [Fact]
    public void An_unknown_requirement_is_skipped_and_logged()
    {
        _host.Expect("unknown class 'RequirementMoon'");
        Assert.Single(Read("""[{"__type":"RequirementMoon"},{"__type":"RequirementDISABLED"}]"""));
    }

    [Fact]
    public void A_missing_checker_is_no_error_while_the_game_quits()
    {
        var checker = Checker;
        _host.Services.Dispose();
        Assert.False(checker.Check(new Orphan()));
    }

    [Fact]
    public void A_requirement_that_cannot_be_evaluated_fails()
    {
        _host.Expect("(Orphan) / Core.Tests.Requirements.RequirementTests+Orphan check failed: Checker not found!");
        _host.Expect("(RequirementCoins) / Coins check failed: No purse");
        Coins.Count = null;
        Assert.False(Checker.Check(new Orphan()));
        Assert.False(Checker.Check(new RequirementCoins()));
        Assert.False(Checker.Check(Read("""[{"__type":"RequirementDISABLED"}]""")));
        Assert.True(Checker.Check((IReadOnlyList<IRequirement>?)null));
    }

    [Fact]
    public void The_target_is_scoped_to_its_check()
    {
        var seen = new List<int?>();
        Coins.Asked = () =>
        {
            seen.Add(Checker.Target);
            if (seen.Count == 1)
                Checker.Check(new RequirementCoins(), 7);
            seen.Add(Checker.Target);
        };
        Checker.Check(new RequirementCoins(), 5);
        Assert.Equal([5, 7, 7, 5, null], [.. seen, Checker.Target]);
    }

    [Theory]
    [InlineData(7, Operator.MOD, 3, false)]
    [InlineData(9, Operator.MOD, 3, true)]
    [InlineData(1, Operator.MOD, 0, false)]
    [InlineData(0, Operator.MOD, 0, true)]
    [InlineData(int.MinValue, Operator.MOD, -1, true)]
    [InlineData(3, Operator.NE, 4, true)]
    [InlineData(3, Operator.LE, 3, true)]
    [InlineData(3, Operator.GT, 3, false)]
    [InlineData(3, (Operator)(-1), 3, false)]
    public void Numbers_are_compared(int value, Operator how, int target, bool holds) =>
        Assert.Equal(holds, new RequirementCoins { Operator = how, Value = target }.Check(value));

    [Theory]
    [InlineData(2.5f, Operator.GT, 2.5f, false)]
    [InlineData(2.6f, Operator.GT, 2.5f, true)]
    [InlineData(1.5f, Operator.EQ, 1.5f, true)]
    public void Fractions_are_compared(float value, Operator how, float target, bool holds) =>
        Assert.Equal(holds, new RequirementPrice { Operator = how, Value = target }.Check(value));

    [Theory]
    [InlineData("1.2.0", Operator.GE, "1.2", true)]
    [InlineData("1.1.9", Operator.GE, "1.2", false)]
    [InlineData("1.2.0", Operator.NE, "new", false)]
    public void Versions_are_compared(string value, Operator how, string target, bool holds) =>
        Assert.Equal(holds, new RequirementBuild { Operator = how, Value = target }.Check(new Version(value)));

    static List<IRequirement> Read(string text) =>
        Json.Deserialize<Gate>($$$"""{"Conditions":{{{text}}}}""")!.Conditions;

    sealed class Gate
    {
        [JsonConverter(typeof(JsonConverterPolymorphicList<IRequirement>))]
        public List<IRequirement> Conditions = [];
    }

    [JsonPolymorph]
    sealed class Orphan : IRequirement;

    [JsonPolymorph]
    sealed class RequirementPrice : Requirement<float>;

    [JsonPolymorph]
    sealed class RequirementBuild : Requirement<string>;
}

[JsonPolymorph]
sealed class RequirementCoins : Requirement<int>;

sealed class CoinsChecker() : RequirementCheckerBase(typeof(RequirementCoins))
{
    public int? Count { get; set; } = 0;
    public Action? Asked { get; set; }

    public override object? EvalCurrent(IRequirement requirement) => Count;

    public override object? EvalTarget(IRequirement requirement) => ((RequirementCoins)requirement).Value;

    public override bool Check(IRequirement requirement)
    {
        Asked?.Invoke();
        return ((RequirementCoins)requirement).Check(Count ?? throw new InvalidOperationException("No purse"));
    }
}
