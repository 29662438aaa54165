namespace Kernel.Pipes;

/// <summary>An item, spring or gap in a pipe.</summary>
public interface IPipeSection
{
    /// <summary>Half the track length that the section takes. A negative radius pulls the following sections back.</summary>
    float Radius { get; }

    /// <summary>Whether the section may be dropped when the train is longer than the track.</summary>
    bool IsTransparent { get; }

    void Tick(float deltaTime);
}

/// <summary>A section that is shown on the track.</summary>
public interface IPipeItemSection : IPipeSection
{
    int ID { get; }

    /// <summary>Receives the item's place in every tick.</summary>
    /// <param name="progress">The fraction of the whole track that lies before the item.</param>
    void UpdateSection(int splineIndex, float progress, Vector3 position);
}

/// <summary>A gap that a removed item has left.</summary>
public interface IPipeHollowSection : IPipeSection
{
    bool IsShrunk => Radius <= 0;

    /// <summary>Whether the inflaters close the gap.</summary>
    bool IsActive => true;

    void Contract(float amount);
}

/// <summary>A section that is never dropped on overflow.</summary>
public interface ISpring : IPipeSection;

/// <summary>A spring that takes up the length by which the items exceed the track.</summary>
public interface IAbsorptionSpring : ISpring
{
    void Absorb(float amount);
    void Discharge();
}

/// <summary>A section that closes gaps.</summary>
public interface IInflater
{
    bool IsCompleted { get; }

    /// <summary>Returns the radius that the gaps lose in this tick, all together.</summary>
    float ExpansionSize(float deltaTime);
}
