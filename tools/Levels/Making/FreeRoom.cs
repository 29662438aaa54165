using System.Numerics;
using Kernel.Level;

namespace Levels.Making;

/// <summary>Finds places for parts that are added to a finished field.</summary>
static class FreeRoom
{
    const float Step = 0.3f,
        Gap = 0.15f;

    extension(LevelData data)
    {
        /// <summary>
        /// Returns the center of a free place of the given size, above the start of the conveyor, that enlarges the
        /// field least.
        /// </summary>
        public Vector2 FindRoom(Vector2 size)
        {
            var level = LevelFile.Build(LevelData.Parse(data.ToText()));
            var taken = level
                .GetObjects<IFieldPart>()
                .Concat(level.GetFeatures<IFieldPart>())
                .Select(part => part.FieldBounds)
                .OfType<Bounds>()
                .ToList();
            var field = taken.Aggregate((all, part) => all.Encapsulate(part));
            var reach = size / 2 + new Vector2(Gap);
            var columns = (int)((field.Size.X / 2 + size.X) / Step);
            var bottom = level.Conveyor.StartSegment.Position.Y + reach.Y;
            var places =
                from row in Enumerable.Range(0, (int)((field.Max.Y + size.Y - bottom) / Step) + 2)
                from column in Enumerable.Range(-columns, 2 * columns + 1)
                select new Vector2(field.Center.X + column * Step, bottom + row * Step);
            return places
                .Where(place => !taken.Exists(part => Overlaps(part, place, reach)))
                .MinBy(place => CostOf(field, place, size));
        }
    }

    static bool Overlaps(Bounds part, Vector2 center, Vector2 reach) =>
        Vector2.Abs(part.Center.AsVector2() - center) - reach - part.Size.AsVector2() / 2 is { X: < 0, Y: < 0 };

    /// <summary>Scores a level's size by how small its blocks are in an upright window and in a wide one.</summary>
    public static float CostOf(Vector2 level)
    {
        const float UprightRatio = 0.75f;
        return Math.Max(level.X, UprightRatio * level.Y) + Math.Max(level.X, level.Y);
    }

    static float CostOf(Bounds field, Vector2 center, Vector2 size)
    {
        var grown = field.Encapsulate(new Bounds(new(center - size / 2, 0), new(center + size / 2, 0))).Size;
        return CostOf(grown.AsVector2()) + 0.05f * Vector2.Distance(center, field.Center.AsVector2());
    }
}
