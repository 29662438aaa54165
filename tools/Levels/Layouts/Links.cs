using System.Numerics;
using Kernel.Containers;
using Kernel.Level;

namespace Levels.Layouts;

/// <summary>Derives from positions which containers overlap and which segments feed them.</summary>
static class Links
{
    const int Watched = 3;

    public static void Compute(LevelData level)
    {
        var rects = level.CellBlocks.ToDictionary(
            container => container,
            container => new ContainerModel(container).CreateRect2D(false)
        );
        foreach (var (container, rect) in rects)
        {
            container.CoveredIds.Clear();
            container.CoveredIds.AddRange(
                rects
                    .Where(other => other.Key.Position.Z > container.Position.Z && other.Value.Intersects(rect))
                    .Select(other => other.Key.ID)
            );
            var place = new Vector2(container.Position.X, container.Position.Y);
            container.AddObservationSegment(NearestSegments(level, place));
        }
    }

    /// <summary>Returns the ids of the segments from which something at a place takes blocks.</summary>
    public static IEnumerable<int> NearestSegments(LevelData level, Vector2 place) =>
        level
            .ConveyorSegments.OrderBy(segment => Vector2.Distance(segment.Position, place))
            .Take(Watched)
            .Select(segment => segment.ID);
}
