namespace Kernel.Pipes;

/// <summary>Closes gaps by a fixed amount per tick, however long the tick is.</summary>
public sealed class TampingSpring(float tampingStrength) : ISpring, IInflater
{
    public float Radius => 0;
    public bool IsTransparent => true;
    public bool IsCompleted => false;

    public void Tick(float deltaTime) { }

    public float ExpansionSize(float deltaTime) => tampingStrength;
}
