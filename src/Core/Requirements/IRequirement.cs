namespace Core.Requirements;

/// <summary>
/// A condition in a configuration: plain data, judged by the checker of its class. Every class of condition is a [JsonPolymorph], named
/// "Requirement…": by that name configurations ask for it.
/// </summary>
public interface IRequirement;

/// <summary>A condition that compares something of the player's with a value.</summary>
public interface IRequirementT : IRequirement
{
    /// <summary>What is compared: "CoreLevel".</summary>
    string Parameter { get; }
    Operator Operator { get; }

    /// <summary>With what it is compared, as text.</summary>
    string Value { get; }
}
