namespace Kernel.Level;

/// <summary>A record that changes when its level is mirrored.</summary>
public interface IFlippable
{
    void Flip(bool flipX, bool flipY);
}
