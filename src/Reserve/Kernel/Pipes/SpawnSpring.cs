namespace Kernel.Pipes;

/// <summary>Grows at the head of a pipe, which pushes the train and makes room for the next item.</summary>
/// <param name="growSpeed">The radius gained per second.</param>
/// <param name="inflationSpeed">The radius of gaps closed per second.</param>
public sealed class SpawnSpring(float growSpeed, float inflationSpeed) : ISpring, IInflater
{
    readonly List<SpeedModifier> _speedModifiers = [];
    float _target;

    public float Radius { get; private set; }
    public bool IsReady => Radius >= _target;

    /// <summary>Whether there are no more items to spawn.</summary>
    public bool IsFreeMode { get; private set; }
    public bool IsTransparent => true;
    public bool IsCompleted => false;

    /// <summary>The dampening springs that hold the growth.</summary>
    public HashSet<ISpring> Lockers { get; } = [];
    public bool IsActive => Lockers.Count == 0;
    public float GrowSpeed => growSpeed * Factor;

    float Factor => ValueModifierUtil.ApplyDistinctModifiers(1, _speedModifiers);

    public void Tick(float deltaTime)
    {
        if (IsActive)
            Radius += GrowSpeed * deltaTime;
    }

    public float ExpansionSize(float deltaTime) => inflationSpeed * deltaTime * Factor;

    /// <summary>Takes the old target off the radius and sets a new one.</summary>
    public void Reset(float target)
    {
        Radius -= _target;
        _target = target;
    }

    public void Shrink(float amount) => Radius -= amount;

    public void Charge(float amount) => Radius += amount;

    public void Rebind(float target) => _target = target;

    /// <summary>Sets the mode. The spring is not ready again until it gets a new target.</summary>
    public void SetFreeMode(bool freeMode)
    {
        IsFreeMode = freeMode;
        _target = float.MaxValue;
    }

    /// <summary>Leaves free mode and shrinks by the given amount.</summary>
    public void Renew(float absorbAmount)
    {
        _target = 0;
        IsFreeMode = false;
        Radius -= absorbAmount;
    }

    public void AddSpeedModifier(SpeedModifier modifier) => _speedModifiers.Add(modifier);

    public void RemoveSpeedModifier(SpeedModifier modifier) => _speedModifiers.Remove(modifier);

    /// <summary>Removes the first modifier of a source.</summary>
    public void RemoveSpeedModifier(SpeedModificationSource source)
    {
        if (_speedModifiers.Find(modifier => modifier.Source == source) is { } first)
            RemoveSpeedModifier(first);
    }
}
