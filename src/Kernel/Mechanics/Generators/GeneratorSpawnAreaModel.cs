using System.Numerics;
using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.Generators;

/// <summary>The place on one side of a generator where its containers appear.</summary>
public sealed class GeneratorSpawnAreaModel(GeneratorSpawnAreaData data)
{
    const float Distance = 2.6999998f,
        CellSize = 0.72f;

    // The distance from the generator's center to the near edge of a container's cells.
    const float Clearance = 1.4f;

    // Containers without a frame have walls of their own and need more room per cell.
    const float FramelessCellSize = 0.84f;

    public GeneratorSpawnAreaData Data => data;
    public Direction Direction => data.Direction;
    public IReadOnlyList<int> SegmentIds => data.SegmentIds;

    /// <inheritdoc cref="GeneratorSpawnAreaData.CoveredIds"/>
    public IReadOnlyList<int> CoveredIds => data.CoveredIds;

    /// <inheritdoc cref="GeneratorSpawnAreaData.OverlappedConIds"/>
    public IReadOnlyList<int> OverlappedConIds => data.OverlappedConIds;

    /// <summary>The ids of the objects that occupy the area now.</summary>
    public HashSet<int> OverlappedIds { get; } = [.. data.OverlappedIds];
    public bool Free => OverlappedIds.Count == 0;

    bool IsVertical => Direction is Direction.Top or Direction.Bottom;

    /// <summary>Returns the area's rectangle for a generator at the given position.</summary>
    public Rect2D CreateRect(Vector2 position)
    {
        var size = new Vector2(GeneratorSpawnAreaData.MAX_WIDTH, GeneratorSpawnAreaData.MAX_HEIGHT) * CellSize;
        var center = position + Direction.ToVector() * Distance;
        return IsVertical ? new(center, size.X, size.Y) : new(center, size.Y, size.X);
    }

    /// <summary>
    /// Returns whether a container must be turned for its long side to point away from the generator.
    /// </summary>
    public bool Turns(Vector2Int size) => IsVertical ? size.X > size.Y : size.X < size.Y;

    /// <summary>Returns the offset from the generator to a container whose longer side has this many cells.</summary>
    public Vector2 GetContainerOffset(int size, bool isFrameless) =>
        Direction.ToVector() * ((isFrameless ? FramelessCellSize : ContainerModel.SLOT_SIZE) * size / 2 + Clearance);
}
