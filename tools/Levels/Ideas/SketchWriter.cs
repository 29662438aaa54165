using Kernel.Blocks;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.PhantomBoxes;
using Levels.Layouts;
using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>Turns a sketch whose containers have positions into a level.</summary>
/// <param name="palette">The kind of block for each letter.</param>
sealed class SketchWriter(Sketch sketch, IReadOnlyDictionary<char, BlockKey> palette)
{
    readonly Dictionary<string, ContainerData> _records = [];

    public LevelData Level { get; } = new() { Version = 1 };
    public IReadOnlyList<SketchContainer> Containers => sketch.Containers;

    public LevelData Write(IReadOnlyList<string> ring)
    {
        Ring.Build(ring, Level);
        Level.SetSlots(sketch.Slots);
        foreach (var container in Containers)
            _records[container.Name] = Level.Add(
                new ContainerData
                {
                    Size = container.Size,
                    Position = new(container.Position, -container.Layer),
                    Rotation = container.Rotation,
                }
            );
        foreach (var container in Containers)
            WriteCells(container, Find(container.Name));
        LevelOverlaps.Compute(Level);
        foreach (var container in Containers)
        foreach (var feature in container.Features)
            Write(feature, Find(container.Name));
        // Ideas that follow each other share a painter or a tower.
        foreach (var ingredient in Ingredient.All.Values)
            if (sketch.Extras.Where(extra => extra.Ingredient == ingredient).ToList() is { Count: > 0 } extras)
                ingredient.Write(this, string.Join('/', extras.Select(extra => extra.Value)));
        LevelOverlaps.Compute(Level);
        return Level;
    }

    /// <summary>Returns the record of a container by its name in the sketch.</summary>
    public ContainerData Find(string name) =>
        _records.GetValueOrDefault(name) ?? throw new InvalidDataException($"There is no container '{name}'");

    public BlockKey KindOf(char letter) => palette[letter];

    public IEnumerable<int> ColorsOf(string letters) =>
        letters.Where(char.IsLetter).Select(letter => KindOf(letter).Color);

    /// <summary>Puts blocks into cells, one for each letter.</summary>
    public void Fill(IEnumerable<ObjectData> cells, string letters)
    {
        foreach (var (cell, letter) in cells.Zip(letters))
            if (letter != SketchContainer.Free)
                Level.AddBlock(cell, KindOf(letter));
    }

    void WriteCells(SketchContainer container, ContainerData record)
    {
        foreach (var (wanted, held) in container.Wants.Zip(container.Holds))
        {
            var kind = container.IsCrate ? new(-1, BlockShape.Count) : KindOf(wanted);
            var slot = new ContainerSlotData
            {
                OwnerID = record.ID,
                Color = kind.Color,
                Shape = kind.Shape,
            };
            Fill([Level.Add(slot)], $"{held}");
        }
        if (container.IsCrate)
            Level.Attach(record, new PhantomBoxData());
    }

    void Write(SketchFeature feature, ContainerData container)
    {
        if (feature.Cells.Count == 0)
        {
            feature.Ingredient.Write(this, container, feature.Value);
            return;
        }
        var slots = Level.CellSlots.FindAll(slot => slot.OwnerID == container.ID);
        foreach (var cell in feature.Cells)
            feature.Ingredient.Write(Level, slots[cell], feature.Value);
    }
}
