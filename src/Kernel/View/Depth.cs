namespace Kernel.View;

/// <summary>
/// Drawing depths in level units, from front to back. Parts of a container are relative to it, and layers are half a
/// unit apart. The conveyor is behind all layers.
/// </summary>
public static class Depth
{
    public const float Highlight = -0.3f,
        Link = -0.24f,
        Tag = -0.235f,
        Lock = -0.23f,
        Lid = -0.22f,
        Door = -0.21f,
        Cover = -0.2f,
        Tape = -0.17f,
        Rope = -0.14f,
        Block = -0.1f,
        Pad = -0.05f,
        Outline = 0.03f,
        Shadow = 0.05f;

    /// <summary>Relative to a block: what covers it.</summary>
    public const float OverBlock = -0.01f;
    public const float Carriage = 0.5f,
        Arrow = 0.55f,
        Unloader = 0.6f,
        Light = 0.62f,
        Track = 0.65f;
    public const float Bed = 0.7f,
        Ground = 0.75f;
}
