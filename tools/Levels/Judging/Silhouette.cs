using Kernel.Level;

namespace Levels.Judging;

/// <summary>The conveyor and the containers of a level, by which players recognize a board, mirrored or not.</summary>
static class Silhouette
{
    const float Precision = 10;

    /// <summary>Returns a text that is equal for levels that look alike.</summary>
    public static string Of(LevelData level)
    {
        var segments = level.ConveyorSegments.ConvertAll(segment => (segment.Position.X, segment.Position.Y));
        var middle = (
            X: (segments.Min(at => at.X) + segments.Max(at => at.X)) / 2,
            Y: (segments.Min(at => at.Y) + segments.Max(at => at.Y)) / 2
        );
        var containers = level.CellBlocks.Where(container => !container.Generator).ToList();
        (int X, int Y)[] mirrorings = [(1, 1), (-1, 1), (1, -1), (-1, -1)];
        return mirrorings.Select(Describe).Min(StringComparer.Ordinal)!;

        string Describe((int X, int Y) mirror)
        {
            var places = containers.Select(container =>
                $"{Place(container.Position.X, container.Position.Y)} {Math.Abs(container.Size.X)}x{Math.Abs(container.Size.Y)} {(int)MathF.Abs(container.Position.Z)}"
            );
            var ring = segments.Select(at => Place(at.X, at.Y));
            return string.Join(' ', places.Distinct().Order().Append("|").Concat(ring.Order()));

            string Place(float x, float y) => $"{Round(mirror.X * (x - middle.X))},{Round(mirror.Y * (y - middle.Y))}";
        }
    }

    static int Round(float value) => (int)MathF.Round(value * Precision);
}
