namespace Levels.Ideas;

/// <summary>Makes containers without an idea, which exchange blocks among themselves.</summary>
sealed class Ordinary(Random random)
{
    const int Attempts = 100,
        MaxRowsPerRun = 3;

    static readonly Vector2Int[] Sizes = [new(3, 2), new(3, 2), new(2, 2), new(3, 3), new(2, 3), new(4, 2), new(3, 1)];

    /// <summary>The containers of each pile, from the ground.</summary>
    static readonly Vector2Int[][] Piles =
    [
        [new(3, 3), new(3, 2), new(2, 1)],
        [new(4, 3), new(4, 2), new(3, 1)],
        [new(2, 3), new(2, 2), new(2, 1)],
        [new(4, 3), new(2, 2), new(2, 1)],
        [new(3, 4), new(3, 2), new(3, 1)],
        [new(3, 4), new(2, 2), new(2, 1)],
        [new(4, 4), new(4, 2), new(4, 1)],
        [new(4, 4), new(3, 3), new(3, 1)],
        [new(4, 4), new(4, 3), new(3, 2)],
        [new(2, 4), new(2, 3), new(2, 2)],
        [new(2, 4), new(2, 2), new(2, 1)],
        [new(3, 3), new(2, 2), new(2, 1)],
        [new(4, 3), new(3, 2), new(2, 1)],
        [new(3, 4), new(3, 3), new(3, 2)],
    ];

    /// <param name="letters">A color for each container.</param>
    /// <param name="layers">How many layers the first containers form.</param>
    public IReadOnlyList<SketchContainer> Make(string letters, int layers)
    {
        // Most of them are equal, which looks tidy.
        var common = Sizes[random.Next(Sizes.Length)];
        for (var attempt = 0; attempt < Attempts; attempt++)
        {
            var pile = Piles[random.Next(Piles.Length)];
            var sizes = letters
                .Select(
                    (_, i) =>
                        layers > 1 && i < layers ? pile[i]
                        : random.Next(3) > 0 ? common
                        : Sizes[random.Next(Sizes.Length)]
                )
                .ToList();
            if (Deal(letters, sizes, layers) is { } containers)
                return containers;
        }
        return [];
    }

    /// <summary>Deals the blocks in runs, none into the container that wants it. Returns <c>null</c> if that fails.</summary>
    List<SketchContainer>? Deal(string letters, List<Vector2Int> sizes, int layers)
    {
        var left = letters.Zip(sizes, (letter, size) => (letter, Count: size.X * size.Y)).ToDictionary();
        var containers = new List<SketchContainer>();
        foreach (var (i, size) in sizes.Index())
        {
            var cells = size.X * size.Y;
            var holds = "";
            while (holds.Length < cells)
            {
                var kinds = left
                    .Keys.Where(kind => kind != letters[i] && left[kind] > 0 && !holds.EndsWith(kind))
                    .ToList();
                if (kinds.Count == 0)
                    return null;
                var kind = kinds[random.Next(kinds.Count)];
                var run = Math.Min(left[kind], random.Next(1, MaxRowsPerRun + 1) * size.X);
                run = Math.Min(run, cells - holds.Length);
                holds += new string(kind, run);
                left[kind] -= run;
            }
            containers.Add(
                new()
                {
                    Name = $"{letters[i]}",
                    Size = size,
                    Wants = new(letters[i], cells),
                    Holds = holds,
                    Below = i > 0 && i < layers ? containers[i - 1] : null,
                    IsLast = i == sizes.Count - 1,
                }
            );
        }
        return containers;
    }
}
