namespace Engine;

/// <summary>Called once, in binding order, when the container starts.</summary>
public interface IInitialize
{
    void Initialize();
}
