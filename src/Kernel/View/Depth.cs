namespace Kernel.View;

/// <summary>Order from front to back within the level, in its own units; layers of containers are half a unit apart.</summary>
static class Depth
{
    // From an object's own place.
    public const float Highlight = -0.3f, Cover = -0.2f, Block = -0.1f, Pad = -0.05f, Frame = 0, Shadow = 0.05f;

    // The conveyor lies below the containers.
    public const float Carriage = 0.5f, Arrow = 0.55f, Mouth = 0.6f, Track = 0.65f, Bed = 0.7f, Ground = 0.75f, Unloader = 0.8f;
}
