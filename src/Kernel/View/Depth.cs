namespace Kernel.View;

/// <summary>
/// Order from front to back, in the level's units. A container's parts are counted from its own place: layers lie half a unit apart.
/// The conveyor lies below them all.
/// </summary>
static class Depth
{
    public const float Highlight = -0.3f,
        Cover = -0.2f,
        Block = -0.1f,
        Pad = -0.05f,
        Shadow = 0.05f;

    public const float Carriage = 0.5f,
        Arrow = 0.55f,
        Mouth = 0.6f,
        Light = 0.62f,
        Track = 0.65f;
    public const float Bed = 0.7f,
        Ground = 0.75f,
        Unloader = 0.8f;
}
