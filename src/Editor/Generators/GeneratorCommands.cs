namespace Editor.Generators;

static class GeneratorQueue
{
    /// <summary>Orders a queue as its containers lie in generator mode: by rows from the top, then from the left.</summary>
    public static void SortContainers(this LevelEdit edit, GeneratorData generator) =>
        edit.SetList(
            generator,
            generator.Containers,
            generator
                .Containers.Select(edit.Records.Find<ContainerData>)
                .OfType<ContainerData>()
                .OrderByDescending(static container => container.Position.Y)
                .ThenBy(static container => container.Position.X)
                .Select(static container => container.ID)
        );
}

sealed class CreateGeneratorUndo(Vector2 position, int layer) : EditCommand
{
    protected override void Apply(LevelEdit edit) => edit.Add(new GeneratorData { Position = position, Layer = layer });
}

sealed class CreateFigureGeneratorUndo(Vector2 position, int layer) : EditCommand
{
    protected override void Apply(LevelEdit edit) =>
        edit.Add(new FigureGeneratorData { Position = position, Layer = layer }).Resize(edit, new(4, 2));
}

static class FigureGeneratorGrid
{
    /// <summary>Gives a figure generator new slots. What lay in a cell stays there, or is deleted with the cell.</summary>
    public static void Resize(this FigureGeneratorData generator, LevelEdit edit, Vector2Int size)
    {
        if (size == generator.Size)
            return;
        var oldSlots = edit.Level.SlotsOf(generator);
        var slots = Enumerable
            .Range(0, size.X * size.Y)
            .Select(_ => edit.Add(new FigGeneratorSlotData { OwnerId = generator.ID }))
            .ToList();
        foreach (var (index, old) in oldSlots.Index())
        {
            var (row, column) = Math.DivRem(index, generator.Size.X);
            if (column < size.X && row < size.Y)
                foreach (var feature in edit.Records.OwnedBy(old.ID).OfType<FeatureOwnerData>().ToList())
                    edit.Set(feature, f => f.OwnerID, slots[row * size.X + column].ID);
            edit.Delete(old);
        }
        edit.Set(generator, g => g.Size, size);
    }
}
