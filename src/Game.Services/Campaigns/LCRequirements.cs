using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>Compares the seconds left in a campaign. One that is not running has infinite time left.</summary>
[JsonPolymorph]
public sealed class RequirementCountdownLC : Requirement<long>
{
    [JsonProperty("LCReference")]
    public LCReference? LCReference { get; init; }
}

[RequirementChecker(autoinstall: false)]
sealed class LCRequirements(LCManager manager) : RequirementCheckerBase(typeof(RequirementCountdownLC))
{
    public override object? EvalCurrent(IRequirement requirement) =>
        requirement is RequirementCountdownLC countdown ? CountdownOf(countdown) : false;

    public override object? EvalTarget(IRequirement requirement) =>
        requirement is RequirementCountdownLC countdown ? countdown.Value : false;

    public override bool Check(IRequirement requirement) =>
        requirement is RequirementCountdownLC countdown && countdown.Check(CountdownOf(countdown));

    long CountdownOf(RequirementCountdownLC requirement) =>
        manager.GetModel<ILCModel>(model => model.Reference == requirement.LCReference)?.Countdown ?? long.MaxValue;
}
