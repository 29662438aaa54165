namespace Core.Requirements;

/// <summary>Compares a current value with a requirement's target, using its operator.</summary>
public static class RequirementExtensions
{
    /// <summary>Floats are multiplied by this factor and compared as integers.</summary>
    public const int PRECISION = 100_000_000;

    public static bool Check(this Requirement<bool> requirement, bool value) =>
        IsSame(requirement.Operator, value == requirement.Value);

    public static bool Check(this Requirement<string> requirement, string? value) =>
        IsSame(requirement.Operator, string.Equals(value, requirement.Value, StringComparison.InvariantCulture));

    public static bool Check<T>(this Requirement<T> requirement, T value)
        where T : struct, Enum =>
        IsSame(requirement.Operator, EqualityComparer<T>.Default.Equals(value, requirement.Value));

    public static bool Check(this Requirement<int> requirement, int value) =>
        Compare(requirement.Operator, value, requirement.Value);

    public static bool Check(this Requirement<long> requirement, long value) =>
        Compare(requirement.Operator, value, requirement.Value);

    public static bool Check(this Requirement<float> requirement, float value) =>
        Compare(requirement.Operator, (long)(value * PRECISION), (long)(requirement.Value * PRECISION));

    /// <summary>Compares versions. Fails if the target is not a valid version.</summary>
    public static bool Check(this Requirement<string> requirement, Version value) =>
        Version.TryParse(requirement.Value, out var target)
        && requirement.Operator != Operator.MOD
        && Compare(requirement.Operator, value.CompareTo(target), 0);

    static bool IsSame(Operator op, bool isSame) => op == Operator.EQ ? isSame : op == Operator.NE && !isSame;

    static bool Compare(Operator op, long value, long target) =>
        op switch
        {
            Operator.EQ => value == target,
            Operator.NE => value != target,
            Operator.LT => value < target,
            Operator.LE => value <= target,
            Operator.GT => value > target,
            Operator.GE => value >= target,
            Operator.MOD when target is 0 or -1 => target != 0 || value == 0, // The remainder could throw.
            Operator.MOD => value % target == 0,
            _ => false,
        };
}
