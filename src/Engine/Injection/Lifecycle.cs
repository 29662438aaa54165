namespace Engine;

/// <summary>Called once, in binding order, when the container starts.</summary>
public interface IInitialize
{
    void Initialize();
}

/// <summary>Called every frame in scaled time, by ascending <see cref="TickOrder"/>, then binding order.</summary>
public interface ITick
{
    int TickOrder => 0;
    void Tick(float dt);
}

/// <summary>Called every frame after all updates.</summary>
public interface ILateTick
{
    int LateTickOrder => 0;
    void LateTick(float dt);
}

/// <summary>Called at teardown after every <see cref="IDisposable"/> of the container.</summary>
public interface ILateDispose
{
    void LateDispose();
}
