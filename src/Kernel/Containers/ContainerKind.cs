using Kernel.Level;

namespace Kernel.Containers;

/// <summary>The rules and measures in which containers differ.</summary>
/// <param name="AcceptsBlocks">Whether the container is to be filled. Otherwise it is complete when empty.</param>
/// <param name="HasFrame">Whether its slots draw their own frames and wells.</param>
/// <param name="Margin">The amount by which its width and height exceed those of its slots.</param>
/// <param name="PickCellSize">The cell size of the rectangle used for picking and for the field's bounds.</param>
public sealed record ContainerKind(bool AcceptsBlocks, bool HasFrame, float Margin, float PickCellSize)
{
    public static ContainerKind Plain { get; } = new(true, true, 0.16f, 0.72f);
}

/// <summary>A feature that changes the <see cref="ContainerKind"/> of its container.</summary>
internal interface IContainerKindProvider : IFeatureSlave
{
    ContainerKind Kind { get; }
}
