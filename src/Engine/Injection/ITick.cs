namespace Engine;

/// <summary>Called every frame in scaled time, by ascending <see cref="TickOrder"/>, then binding order.</summary>
public interface ITick
{
    int TickOrder => 0;
    void Tick(float dt);
}
