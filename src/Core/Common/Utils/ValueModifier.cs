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

    public static float ApplyDistinctModifiers(float value, IEnumerable<IComplexValueModifier> modifiers)
    {
        using var first = ListScope<IComplexValueModifier>.Create(out var sorted);
        using var second = HashSetScope<IComplexValueModifier>.Create(out var distinct);
        sorted.AddRange(modifiers);
        sorted.Sort();
        distinct.UnionWith(sorted);
        return ApplyModifiers(value, distinct);
    }
}
