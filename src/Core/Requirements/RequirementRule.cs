namespace Core.Requirements;

/// <summary>Reads the current value of one requirement type and compares it with the target.</summary>
public sealed record RequirementRule(
    Type Type,
    Func<IRequirement, object?> Current,
    Func<IRequirement, object?> Target,
    Func<IRequirement, bool> Check
)
{
    public static RequirementRule Of<T>(Func<T, int> current)
        where T : Requirement<int> => Of<T, int>(r => current(r), r => r.Check(current(r)));

    public static RequirementRule Of<T>(Func<T, long> current)
        where T : Requirement<long> => Of<T, long>(r => current(r), r => r.Check(current(r)));

    public static RequirementRule Of<T>(Func<T, float> current)
        where T : Requirement<float> => Of<T, float>(r => current(r), r => r.Check(current(r)));

    public static RequirementRule Of<T>(Func<T, bool> current)
        where T : Requirement<bool> => Of<T, bool>(r => current(r), r => r.Check(current(r)));

    /// <summary>Creates a rule for a text. Without a current text, the requirement fails.</summary>
    public static RequirementRule Of<T>(Func<T, string?> current)
        where T : Requirement<string> => Of<T, string>(current, r => current(r) is { } text && r.Check(text));

    public static RequirementRule Of<T>(Func<T, Version> current)
        where T : Requirement<string> => Of<T, string>(current, r => r.Check(current(r)));

    /// <summary>Creates a rule with its own comparison.</summary>
    public static RequirementRule Of<T, TValue>(Func<T, object?> current, Func<T, bool> check)
        where T : Requirement<TValue> => new(typeof(T), r => current((T)r), r => ((T)r).Value, r => check((T)r));
}
