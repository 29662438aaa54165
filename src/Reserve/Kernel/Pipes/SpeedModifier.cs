namespace Kernel.Pipes;

public enum SpeedModificationSource
{
    Trick = 0,
    GrowthSlowProgress = 1,
    Boss = 2,
    GrowthSpeedUpProgress = 3,
    Tutorial = 4,
    User = 5,
}

/// <summary>Changes the speed of a spawn spring. Of several modifiers from one source, only the strongest applies.</summary>
public abstract class SpeedModifier(float addValue, float multiplier, SpeedModificationSource source)
    : IComplexValueModifier
{
    public float AddValue => addValue;
    public virtual float Multiplier { get; protected set; } = multiplier;
    public SpeedModificationSource Source => source;

    public override int GetHashCode() => (int)Source;

    public bool Equals(IComplexValueModifier? other) => other is SpeedModifier speed && speed.Source == Source;

    public int CompareTo(IComplexValueModifier? other) => other is SpeedModifier speed ? CompareTo(speed) : 0;

    /// <summary>Orders by descending multiplier, then by descending addition, then by source.</summary>
    public int CompareTo(SpeedModifier other)
    {
        if (!IsClose(Multiplier, other.Multiplier))
            return other.Multiplier.CompareTo(Multiplier);
        if (!IsClose(AddValue, other.AddValue))
            return other.AddValue.CompareTo(AddValue);
        return Source - other.Source;
    }

    static bool IsClose(float a, float b) => Math.Abs(a - b) <= 1e-6f * Math.Max(Math.Abs(a), Math.Abs(b));
}

public sealed class SpeedAddModifier(float addValue, SpeedModificationSource source)
    : SpeedModifier(addValue, 1, source);

public sealed class SpeedMultModifier(float multiplier, SpeedModificationSource source)
    : SpeedModifier(0, multiplier, source)
{
    public void UpdateMultiplier(float value) => Multiplier = value;
}

public delegate float GetSpeedMultiplier();

/// <summary>A modifier that asks for its multiplier each time it is read.</summary>
public sealed class SpeedDynamicModifier(GetSpeedMultiplier getter, SpeedModificationSource source)
    : SpeedModifier(0, 1, source)
{
    public override float Multiplier => getter();
}
