namespace Core.Requirements;

/// <summary>
/// A condition in a configuration: plain data, evaluated by the checker registered for its type. Each requirement
/// class is a [JsonPolymorph] named "Requirement…", and configurations refer to it by that name.
/// </summary>
public interface IRequirement;

/// <summary>A requirement that compares a value of the player's with a target.</summary>
public interface IRequirementT : IRequirement
{
    /// <summary>The name of the compared value, such as "CoreLevel".</summary>
    string Parameter { get; }
    Operator Operator { get; }

    /// <summary>The target as text.</summary>
    string Value { get; }
}
