namespace Kernel.Pipes;

/// <summary>A gap that takes track length until it has closed.</summary>
public sealed class PipeHollowSection(float radius, bool isActive) : IPipeHollowSection
{
    public float Radius { get; private set; } = radius;
    public bool IsActive { get; set; } = isActive;
    public bool IsShrunk => Radius <= 0;
    public bool IsTransparent => true;

    public void Tick(float deltaTime) { }

    public void Contract(float amount) => Radius -= amount;
}

/// <summary>A gap that takes no track length. As it closes, a dampening spring pulls the train back instead.</summary>
public sealed class PipeInvisibleHollowSection(float radius, DampeningFlatSpring dampeningSpring, bool isActive)
    : IPipeHollowSection
{
    float _radius = radius;

    public float Radius => 0;
    public bool IsActive { get; set; } = isActive;
    public bool IsShrunk => _radius <= 0;
    public bool IsTransparent => true;

    public void Tick(float deltaTime) { }

    public void Contract(float amount)
    {
        _radius -= amount;
        dampeningSpring.Add(amount);
    }
}
