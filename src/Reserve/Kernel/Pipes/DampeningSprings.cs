namespace Kernel.Pipes;

/// <summary>A spring of negative length. It holds the spawn spring until it has relaxed, at that spring's speed.</summary>
public abstract class DampeningSpringBase : ISpring
{
    public float Radius => -Pull;
    public bool IsTransparent => true;
    public virtual bool IsActive => Pull > 0;

    protected float Pull { get; set; }
    protected SpawnSpring? SpawnSpring { get; set; }

    public virtual void Tick(float deltaTime)
    {
        Pull = Math.Max(0, Pull - (SpawnSpring?.GrowSpeed ?? 0) * deltaTime);
        if (Pull == 0)
            SpawnSpring?.Lockers.Remove(this);
    }
}

/// <summary>Pulls the train back gradually after a rollback.</summary>
public sealed class DampeningSpring(float dampeningGrowSpeed) : DampeningSpringBase
{
    float _growAmount;

    public bool IsGrowing => _growAmount > 0;
    public override bool IsActive => IsGrowing || base.IsActive;

    public DampeningSpring Link(SpawnSpring spawnSpring)
    {
        SpawnSpring = spawnSpring;
        return this;
    }

    public void Add(float amount)
    {
        _growAmount += amount;
        SpawnSpring?.Lockers.Add(this);
    }

    public override void Tick(float deltaTime)
    {
        if (!IsGrowing)
        {
            base.Tick(deltaTime);
            return;
        }
        var growth = Math.Min(_growAmount, dampeningGrowSpeed * deltaTime);
        Pull += growth;
        _growAmount -= growth;
    }
}

/// <summary>Pulls the train back at once by whatever is added to it.</summary>
public sealed class DampeningFlatSpring : DampeningSpringBase
{
    public DampeningFlatSpring(SpawnSpring spawnSpring) => SpawnSpring = spawnSpring;

    public void Add(float amount)
    {
        Pull += amount;
        SpawnSpring!.Lockers.Add(this);
    }
}
