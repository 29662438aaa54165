namespace Engine;

/// <summary>Called every frame after all updates.</summary>
public interface ILateTick
{
    int LateTickOrder => 0;
    void LateTick(float dt);
}
