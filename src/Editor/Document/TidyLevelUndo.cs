namespace Editor.Document;

/// <summary>Removes and repairs what would be meaningless in play. It is the first step of saving.</summary>
sealed class TidyLevelUndo : EditCommand
{
    protected override void Apply(LevelEdit edit)
    {
        var (level, records) = (edit.Level, edit.Records);
        level
            .CellBlocks.FindAll(container => records.FeatureOf<ContainerSlotData>(container.ID) == null)
            .ForEach(edit.Delete);
        level.Towers.FindAll(tower => records.OwnedBy(tower.ID).Count == 0).ForEach(edit.Delete);
        level.Curtains.FindAll(static curtain => curtain.Targets.Count == 0).ForEach(edit.Delete);
        ClearInvalidRopes(edit);
        SetupPlagueFigureShapes(edit);
        SortGeneratorsContainers(edit);
    }

    static void ClearInvalidRopes(LevelEdit edit)
    {
        var ropes = edit.Level.ContainerRopes;
        var loose = ropes.FindAll(static rope => rope.Linked.TrueForAll(id => id == rope.ID));
        var tied = ropes.Except(loose).ToList();
        foreach (var rope in tied)
            edit.SetList(rope, rope.Linked, rope.Linked.Where(id => id != rope.ID).Distinct());
        loose.FindAll(rope => !tied.Exists(other => other.Linked.Contains(rope.ID))).ForEach(edit.Remove);
    }

    static void SetupPlagueFigureShapes(LevelEdit edit)
    {
        foreach (var figure in edit.Level.PlagueFigures)
        {
            var block = edit
                .Records.OwnedBy(figure.OwnerID)
                .OfType<FeatureData>()
                .Select(static feature => feature.ToModel())
                .OfType<IBlock>()
                .FirstOrDefault();
            var skin = block switch
            {
                BombColorModel or { Shape: BlockShape.BombCylinder } => PlagueFigureSkin.Bomb,
                { Shape: BlockShape.Cylinder } => PlagueFigureSkin.Cylinder,
                { Shape: BlockShape.Triangular } => PlagueFigureSkin.Triangular,
                _ => PlagueFigureSkin.Cube,
            };
            edit.Set(figure, f => f.Skin, skin);
        }
    }

    /// <summary>Sorts each queue. A container that several generators queue stays with the first.</summary>
    static void SortGeneratorsContainers(LevelEdit edit)
    {
        var seen = new HashSet<int>();
        foreach (var generator in edit.Level.Generators)
        {
            edit.SetList(generator, generator.Containers, generator.Containers.Where(seen.Add));
            edit.SortContainers(generator);
        }
    }
}
