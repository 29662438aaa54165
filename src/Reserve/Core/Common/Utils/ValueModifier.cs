namespace Core.Common;

/// <summary>Adds to a value, then multiplies it.</summary>
public interface IValueModifier
{
    float AddValue { get; }
    float Multiplier { get; }
}

/// <summary>A modifier that does not stack: of equal modifiers, only the first in order applies.</summary>
public interface IComplexValueModifier
    : IValueModifier,
        IComparable<IComplexValueModifier>,
        IEquatable<IComplexValueModifier>;

public static class ValueModifierUtil
{
    /// <summary>Applies all additions, then all multiplications.</summary>
    public static float ApplyModifiers(float value, IEnumerable<IValueModifier> modifiers)
    {
        var product = 1f;
        foreach (var modifier in modifiers)
        {
            value += modifier.AddValue;
            product *= modifier.Multiplier;
        }
        return value * product;
    }

    public static float ApplyDistinctModifiers(float value, IReadOnlyList<IComplexValueModifier> modifiers)
    {
        using var first = ListScope<IComplexValueModifier>.Create(out var sorted);
        using var second = HashSetScope<IComplexValueModifier>.Create(out var distinct);
        // No interface enumerators: this runs in every tick of a pipe and must not allocate.
        for (var i = 0; i < modifiers.Count; i++)
            sorted.Add(modifiers[i]);
        sorted.Sort(static (a, b) => a.CompareTo(b));
        var product = 1f;
        foreach (var modifier in sorted)
        {
            if (!distinct.Add(modifier))
                continue;
            value += modifier.AddValue;
            product *= modifier.Multiplier;
        }
        return value * product;
    }
}
