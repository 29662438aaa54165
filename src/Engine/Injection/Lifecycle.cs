namespace Engine;

/// <summary>Called at teardown after every <see cref="IDisposable"/> of the container.</summary>
public interface ILateDispose
{
    void LateDispose();
}
