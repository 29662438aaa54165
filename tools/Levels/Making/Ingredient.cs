using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Mechanics.PhantomBoxes;

namespace Levels.Making;

/// <summary>
/// A mechanic as the workshop uses it. A new one is a class with its name in <see cref="All"/>; the search must know its rules too
/// (<see cref="Search.Board"/>).
/// </summary>
abstract class Ingredient
{
    public static IReadOnlyDictionary<string, Ingredient> All { get; } = new Dictionary<string, Ingredient>
    {
        ["pictures"] = new Pictures(),
        ["shapes"] = new Shapes(),
        ["crate"] = new Crate(),
        ["seats"] = new Seats(),
    };

    /// <summary>Once every tray knows what it wants, and before blocks are handed out.</summary>
    public virtual void Season(Draft draft) { }

    /// <summary>When everything else is in the level file.</summary>
    public virtual void Finish(Draft draft) { }
}

/// <summary>The largest trays want a picture of two colours.</summary>
sealed class Pictures : Ingredient
{
    public override void Season(Draft draft)
    {
        var size = draft.Trays.MaxBy(static tray => tray.Wants.Length)!.Size;
        var trays = draft.Trays.Where(tray => tray.Size == size).ToList();
        var picture = Pattern.Pictures.Where(pattern => pattern.Size == size).Random(draft.Chance)!;

        // Neighbours share their colours: what one tray frees is the background of the next.
        var colours = trays.ConvertAll(static tray => tray.Wants[0]);
        if (colours.Count == 1) colours.Add(draft.NextKind());
        for (var i = 0; i < trays.Count; i++)
            foreach (var (cell, letter) in trays[i].Cells(picture).Index())
                trays[i].Wants[cell] = colours[letter == 'a' ? i : (i + 1) % colours.Count];
    }
}

/// <summary>Two trays want the same colour, but not the same shape.</summary>
sealed class Shapes : Ingredient
{
    static readonly BlockShape[][] Pairs =
        [[BlockShape.Box, BlockShape.Cylinder], [BlockShape.Cylinder, BlockShape.Triangular], [BlockShape.Box, BlockShape.Triangular]];

    public override void Season(Draft draft)
    {
        var kinds = draft.Trays.SelectMany(static tray => tray.Wants).Distinct().OfType<BlockKey>().ToList();
        var pair = Pairs.Random(draft.Chance)!;
        var changed = kinds.Index().ToDictionary(static kind => kind.Item, kind => new BlockKey(kinds[kind.Index / 2].Color, pair[kind.Index % 2]));
        foreach (var tray in draft.Trays)
            for (var cell = 0; cell < tray.Wants.Length; cell++)
                if (tray.Wants[cell] is { } kind) tray.Wants[cell] = changed[kind];
    }
}

/// <summary>A tray that wants nothing: it has to be emptied.</summary>
sealed class Crate : Ingredient
{
    public override void Season(Draft draft)
    {
        var tray = draft.Trays.Where(static tray => tray.CoveredBy.Count == 0).Random(draft.Chance)!;
        Array.Clear(tray.Wants);
    }

    public override void Finish(Draft draft)
    {
        foreach (var tray in draft.Trays.Where(static tray => tray.IsCrate))
            draft.Level.PhantomBoxes.Add(new() { ID = draft.Level.GetNextInstanceId(), OwnerID = tray.Record.ID });
    }
}

/// <summary>Two places on the conveyor are kept for a colour each.</summary>
sealed class Seats : Ingredient
{
    public override void Finish(Draft draft)
    {
        var colours = draft.Trays.SelectMany(static tray => tray.Wants).OfType<BlockKey>().Select(static kind => kind.Color).Distinct().ToArray();
        draft.Chance.Shuffle(colours);
        for (var i = 0; i < 2; i++)
            draft.Level.ConveyorColorSlots.Add(new()
            {
                ID = draft.Level.GetNextInstanceId(),
                OwnerID = 4 * i,
                Color = colours[i],
                Shape = BlockShape.Count,
            });
    }
}
