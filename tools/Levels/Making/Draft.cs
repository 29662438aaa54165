using Kernel.Art;
using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Levels.Layouts;

namespace Levels.Making;

/// <summary>
/// A level being generated: first the layout, then the containers' targets, then the blocks.
/// </summary>
sealed class Draft
{
    const int MaxKinds = 8;

    public static readonly BlockColorPalette[] SimilarColors =
    [
        BlockColorPalette.Cherry,
        BlockColorPalette.Rose,
        BlockColorPalette.Tangerine,
    ];

    readonly Recipe _recipe;
    int[] _colors = [];
    int _nextColor;

    public Draft(Recipe recipe, int seed)
    {
        _recipe = recipe;
        Rng = new(seed);
        var layout = Rng.Next(2) == 0 ? recipe.Layout : recipe.Layout.Mirrored();
        Ring.Build(layout.Ring, Level);
        foreach (var spot in layout.Spots)
            Level.CellBlocks.Add(
                new()
                {
                    ID = Level.GetNextInstanceId(),
                    Size = spot.Size,
                    Position = new(spot.Position, -spot.Layer),
                }
            );
        LevelOverlaps.Compute(Level);

        Containers = [.. Level.CellBlocks.Zip(layout.Spots, (record, spot) => new DraftContainer(record, spot.Color))];
        foreach (var container in Containers)
        foreach (var below in Containers.Where(below => container.Record.CoveredIds.Contains(below.Record.ID)))
        {
            container.Covers.Add(below);
            below.CoveredBy.Add(container);
        }
    }

    public LevelData Level { get; } = new() { Version = 1 };
    public Random Rng { get; }
    public List<DraftContainer> Containers { get; }
    public List<(ContainerData Container, ContainerData Until)> Postponed { get; } = [];

    /// <summary>Whether each container starts with some correct blocks, to show what belongs where.</summary>
    public bool StartsWithCorrectBlocks => _recipe.IsFirstStep;

    /// <summary>Returns the next color of the palette, in which neighbors contrast most.</summary>
    public BlockKey NextKind() => new(_colors[_nextColor++ % _colors.Length], BlockShape.Box);

    /// <summary>
    /// Makes a container wait for another that does not lie on it, in place of a mechanic that is added later. The
    /// search and the ratings treat it as covered; <see cref="Dressing"/> removes the cover again.
    /// </summary>
    public void Postpone(DraftContainer container, DraftContainer until)
    {
        if (until.Covers.Contains(container))
            return;
        Cover(until, container);
        Postponed.Add((container.Record, until.Record));
    }

    /// <summary>Makes a random free container wait for up to <paramref name="count"/> other free ones.</summary>
    public void PostponeOne(int count)
    {
        const int MinFree = 3;
        var free = Containers.Where(container => container.CoveredBy.Count == 0).OrderBy(_ => Rng.Next()).ToList();
        if (free.Count <= MinFree || free.Find(container => !container.IsCrate) is not { } late)
            return;
        foreach (var until in free.Where(other => other != late && !other.IsCrate).Take(Rng.Next(1, count + 1)))
            Postpone(late, until);
    }

    public static void Cover(DraftContainer cover, DraftContainer below)
    {
        if (cover.Covers.Contains(below))
            return;
        cover.Record.CoveredIds.Add(below.Record.ID);
        cover.Covers.Add(below);
        below.CoveredBy.Add(cover);
    }

    /// <summary>Finishes the level. Returns <c>null</c> if a container would start complete.</summary>
    public LevelData? Complete()
    {
        AssignTargets();
        foreach (var ingredient in _recipe.Ingredients)
            ingredient.Prepare(this);
        new Filler(this).Fill();
        if (Containers.Exists(container => !container.IsCrate && container.Holds.SequenceEqual(container.Targets)))
            return null;
        Write();
        foreach (var ingredient in _recipe.Ingredients)
            ingredient.Finish(this);
        return Level;
    }

    /// <summary>Assigns a block kind to each container. If kinds run out, two containers share one.</summary>
    void AssignTargets()
    {
        var given = new HashSet<int>();
        foreach (var container in Containers)
            if (container.Color is { } color)
            {
                Array.Fill(container.Targets, new(color, BlockShape.Box));
                given.Add(color);
            }
        // Consecutive levels start with different colors.
        _colors = [.. OrderColors(_recipe.IsFirstStep ? 0 : 3 * _recipe.Number).Except(given)];
        var order = Containers.Where(container => container.Color == null).ToArray();
        Rng.Shuffle(order);
        for (var i = 0; i < order.Length; i++)
            Array.Fill(order[i].Targets, i + given.Count < MaxKinds ? NextKind() : FindPartner(order[i]).Targets[0]);
    }

    /// <summary>Lists the palette from an index on. The second and third of the similar colors come last.</summary>
    static int[] OrderColors(int first)
    {
        var count = BlockColorPalette.All.Length;
        var colors = Enumerable.Range(first, count).Select(color => color % count).ToList();
        var similar = colors.FindAll(color => SimilarColors.Contains(BlockColorPalette.All[color]));
        similar.RemoveAt(first % 2 == 0 ? 0 : similar.Count - 1);
        return [.. colors.Except(similar), .. similar];
    }

    /// <summary>Prefers an overlapping container, since the two never compete for a block.</summary>
    DraftContainer FindPartner(DraftContainer container)
    {
        var settled = Containers.Where(other => other.Targets[0] != null).ToList();
        return container.Covers.Concat(container.CoveredBy).FirstOrDefault(settled.Contains) ?? settled.Random(Rng)!;
    }

    void Write()
    {
        foreach (var container in Containers)
            for (var cell = 0; cell < container.Targets.Length; cell++)
            {
                var wanted = container.Targets[cell] ?? new(-1, BlockShape.Count);
                var slot = new ContainerSlotData
                {
                    ID = Level.GetNextInstanceId(),
                    OwnerID = container.Record.ID,
                    Color = wanted.Color,
                    Shape = wanted.Shape,
                };
                Level.CellSlots.Add(slot);
                if (container.Holds[cell] is { } held)
                    Level.AddBlock(slot, held);
            }
    }
}
