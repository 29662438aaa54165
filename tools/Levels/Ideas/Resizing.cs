using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>Enlarges two containers of a sketch, which exchange the added blocks.</summary>
static class Resizing
{
    const int MaxLength = 4;

    public static Sketch Apply(Sketch sketch, Random random)
    {
        var candidates = sketch
            .Containers.Where(container => !container.IsCrate && container.Wants.Distinct().Count() == 1)
            .OrderBy(_ => random.Next())
            .ToList();
        if (sketch.Extras.Any(extra => extra.Ingredient is Painter) || candidates.Count < 2)
            return sketch;
        var (first, second) = (candidates[0], candidates.Find(other => other.Wants[0] != candidates[0].Wants[0]));
        if (second == null)
            return sketch;
        var (addsColumns, alsoColumns) = (random.Next(2) == 0, random.Next(2) == 0);
        if (!HasRoom(first, addsColumns) || !HasRoom(second, alsoColumns))
            return sketch;
        var count = Math.Min(Added(first, addsColumns), Added(second, alsoColumns));
        var copies = new Dictionary<SketchContainer, SketchContainer>();
        foreach (var container in sketch.Containers)
        {
            var below = container.Below == null ? null : copies[container.Below];
            copies[container] =
                container == first ? Enlarge(first, below, addsColumns, second.Wants[0], count)
                : container == second ? Enlarge(second, below, alsoColumns, first.Wants[0], count)
                : container.Copy(below);
        }
        return sketch with { Containers = [.. copies.Values] };
    }

    static int Added(SketchContainer container, bool column) => column ? container.Size.Y : container.Size.X;

    static bool HasRoom(SketchContainer container, bool column) =>
        column
            ? container.Size.X < (container.Below?.Size.X ?? MaxLength)
            : container.Size.Y < (container.Below?.Size.Y - 1 ?? MaxLength);

    /// <summary>Adds a row or a column with some blocks of another color. The others are correct.</summary>
    static SketchContainer Enlarge(
        SketchContainer container,
        SketchContainer? below,
        bool column,
        char other,
        int count
    )
    {
        var (width, height) = (container.Size.X, container.Size.Y);
        var size = column ? new Vector2Int(width + 1, height) : new Vector2Int(width, height + 1);
        var holds = "";
        for (var y = 0; y < size.Y; y++)
        for (var x = 0; x < size.X; x++)
            holds +=
                x < width && y < height ? container.Holds[y * width + x]
                : count-- > 0 ? other
                : container.Wants[0];
        return new()
        {
            Name = container.Name,
            IsLast = container.IsLast,
            LiesLow = container.LiesLow,
            IsTurned = container.IsTurned,
            Raised = container.Raised,
            Size = size,
            Wants = new(container.Wants[0], holds.Length),
            Holds = holds,
            Below = below,
            Features =
            [
                .. container.Features.Select(feature =>
                    feature with
                    {
                        Cells = [.. feature.Cells.Select(cell => cell / width * size.X + cell % width)],
                    }
                ),
            ],
        };
    }
}
