namespace Core.Requirements;

/// <summary>The player's device is one of these. The operator does not count.</summary>
[JsonPolymorph]
public sealed class RequirementDeviceModel : Requirement<IReadOnlyList<string>>;

public sealed class DeviceModelChecker(IPlatform platform) : RequirementCheckerBase(typeof(RequirementDeviceModel))
{
    public override object? EvalCurrent(IRequirement requirement) =>
        requirement is RequirementDeviceModel ? platform.DeviceModel : null;

    public override object? EvalTarget(IRequirement requirement) => (requirement as RequirementDeviceModel)?.Value;

    public override bool Check(IRequirement requirement) =>
        (requirement as RequirementDeviceModel)?.Value?.Contains(platform.DeviceModel) == true;
}
