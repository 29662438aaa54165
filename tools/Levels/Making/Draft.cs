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
    const float LapSeconds = 6;
    const int MostKinds = 8;

    readonly Recipe _recipe;
    int _nextColour;

    public Draft(Recipe recipe, int seed)
    {
        _recipe = recipe;
        Chance = new(seed);
        var layout = Chance.Next(2) == 0 ? recipe.Layout : recipe.Layout.Mirrored();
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
        Links.Compute(Level);
        Level.ConveyorSpeed = MathF.Round(Level.ConveyorSegments.Count / LapSeconds, 1);

        Trays = [.. Level.CellBlocks.Select(record => new DraftTray(record))];
        foreach (var tray in Trays)
        foreach (var below in Trays.Where(below => tray.Record.CoveredIds.Contains(below.Record.ID)))
        {
            tray.Covers.Add(below);
            below.CoveredBy.Add(tray);
        }
    }

    public LevelData Level { get; } = new() { Version = 1 };
    public Random Chance { get; }
    public List<DraftTray> Trays { get; }

    /// <summary>Whether each container starts with some correct blocks, to show what belongs where.</summary>
    public bool BeginsAtHome => _recipe.IsFirstStep;

    /// <summary>Returns the next colour of the palette, in which neighbours contrast most.</summary>
    public BlockKey NextKind() => new(_nextColour++ % BlockColour.All.Length, BlockShape.Box);

    /// <summary>Finishes the level. Returns <c>null</c> if a container would start complete.</summary>
    public LevelData? Complete()
    {
        Wish();
        foreach (var ingredient in _recipe.Ingredients)
            ingredient.Season(this);
        new Filler(this).Fill();
        if (Trays.Exists(tray => !tray.IsCrate && tray.Holds.SequenceEqual(tray.Wants)))
            return null;
        Write();
        foreach (var ingredient in _recipe.Ingredients)
            ingredient.Finish(this);
        return Level;
    }

    /// <summary>Assigns a block kind to each container. If kinds run out, two containers share one.</summary>
    void Wish()
    {
        // Consecutive levels start with different colours.
        _nextColour = _recipe.IsFirstStep ? 0 : 3 * _recipe.Number;
        var order = Trays.ToArray();
        Chance.Shuffle(order);
        for (var i = 0; i < order.Length; i++)
            Array.Fill(order[i].Wants, i < MostKinds ? NextKind() : FindPartner(order[i]).Wants[0]);
    }

    /// <summary>Prefers an overlapping container, since the two never compete for a block.</summary>
    DraftTray FindPartner(DraftTray tray)
    {
        var settled = Trays.Where(other => other.Wants[0] != null).ToList();
        return tray.Covers.Concat(tray.CoveredBy).FirstOrDefault(settled.Contains) ?? settled.Random(Chance)!;
    }

    void Write()
    {
        foreach (var tray in Trays)
            for (var cell = 0; cell < tray.Wants.Length; cell++)
            {
                var wanted = tray.Wants[cell] ?? new(-1, BlockShape.Count);
                var slot = new ContainerSlotData
                {
                    ID = Level.GetNextInstanceId(),
                    OwnerID = tray.Record.ID,
                    Color = wanted.Color,
                    Shape = wanted.Shape,
                };
                Level.CellSlots.Add(slot);
                if (tray.Holds[cell] is not { } held)
                    continue;
                Level.BlockColors.Add(
                    new()
                    {
                        ID = Level.GetNextInstanceId(),
                        OwnerID = slot.ID,
                        Color = held.Color,
                        Shape = held.Shape,
                    }
                );
            }
    }
}
