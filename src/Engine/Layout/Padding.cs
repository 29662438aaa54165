using System.Numerics;

namespace Engine;

/// <summary>The space between a group's edges and its children.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float sides, float ends)
        : this(sides, ends, sides, ends) { }

    public Vector2 Size => new(Left + Right, Top + Bottom);

    public static implicit operator Padding(float all) => new(all, all, all, all);
}
