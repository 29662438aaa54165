namespace Editor.Colors;

enum StatItemIcon
{
    Box,
    Cylinder,
    Triangular,
    Key,
    Scissor,
}

/// <summary>The blocks of one kind and the slots that want them. Keys count as blocks, and locks as slots.</summary>
/// <param name="Color">The palette index, or -1 for a total and for hidden blocks.</param>
sealed record StatItem(StatItemIcon Icon, int Color)
{
    public int Blocks { get; set; }
    public int Slots { get; set; }

    /// <summary>Whether the row counts hidden blocks. The painters' colors are the slots of the hidden boxes.</summary>
    public bool IsHidden { get; init; }

    public bool IsEmpty => Blocks == 0 && Slots == 0;
}

static class StatExtension
{
    public static StatItemIcon ToIcon(this BlockShape shape) =>
        shape switch
        {
            BlockShape.Triangular => StatItemIcon.Triangular,
            BlockShape.Cylinder => StatItemIcon.Cylinder,
            _ => StatItemIcon.Box,
        };

    public static StatItemIcon ToIcon(this ContainerPairBlockerSkin skin) =>
        skin switch
        {
            ContainerPairBlockerSkin.CutRope => StatItemIcon.Scissor,
            ContainerPairBlockerSkin.KeyLock => StatItemIcon.Key,
            _ => StatItemIcon.Box,
        };
}

/// <summary>Compares the edited level's blocks with its slots, by color and shape.</summary>
sealed class LevelStatistics(LevelModelEditor editor, EditorLayersManager layers, PaintBlockContext context)
{
    LevelData Level => editor.LevelData;

    /// <summary>Returns the rows that are not empty, ordered by color.</summary>
    /// <param name="onlyGenerator">Whether to count only the edited generator, if there is one.</param>
    /// <param name="allLayers">Whether to count hidden layers too.</param>
    public List<StatItem> GetFieldStat(bool onlyGenerator, bool allLayers = false)
    {
        var tally = new Tally(editor.Records);
        if (onlyGenerator && editor.IsGeneratorMode)
            CountGenerator(tally, context.SelectedGenerator!);
        else
            CountLevel(tally, record => record.GetLayer() is { } layer && (allLayers || layers.IsVisible(layer)));
        return [.. tally.Rows.Where(static row => !row.IsEmpty).OrderBy(static row => row.Color)];
    }

    public HashSet<int> GetUsedLevelColors()
    {
        const ContainerPairBlockerSkin Rope = ContainerPairBlockerSkin.CutRope;
        HashSet<int> colors =
        [
            .. Level.CellBlocks.Select(static container => container.Color),
            .. Level.GetAllObjects().OfType<ColorSlotData>().Select(static slot => slot.Color),
            .. Level.GetAllFeatures().Select(static feature => feature.InnerBlock()?.Color ?? -1),
            .. Level
                .ContainerPairBlockers.Where(static rope => rope.Skin == Rope)
                .SelectMany(static rope => rope.Colors),
            .. Level.ContainerPairKeys.Where(static key => key.Skin == Rope).Select(static key => key.Color),
            .. Level.ConveyorPainters.SelectMany(static painter => painter.Colors),
            .. Level.ConveyorColorSlots.Select(static slot => slot.Color),
            .. Level.Curtains.SelectMany(static curtain => curtain.Targets).Select(static target => target.Color),
        ];
        colors.RemoveWhere(static color => color < 0);
        return colors;
    }

    void CountGenerator(Tally tally, GeneratorData generator)
    {
        foreach (var slot in Level.CellSlots.Where(slot => generator.Containers.Contains(slot.OwnerID)))
        {
            tally.CountPairBlockerOnce(slot.OwnerID);
            tally.CountSlot(slot);
        }
    }

    void CountLevel(Tally tally, Func<ObjectData, bool> isCounted)
    {
        var records = editor.Records;
        var queued = Level
            .Generators.Where(generator => isCounted(generator))
            .SelectMany(static generator => generator.Containers)
            .ToHashSet();
        foreach (var slot in Level.FigureGeneratorSlots.Where(slot => isCounted(records.OwnerOf(slot)!)))
            tally.CountFeatures(slot);
        foreach (var slot in Level.CellSlots)
            if (queued.Contains(slot.OwnerID))
                tally.CountSlot(slot);
            else if (isCounted(records.OwnerOf(slot)!))
            {
                tally.CountPairBlockerOnce(slot.OwnerID);
                tally.CountSlot(slot);
            }
        Level.TowerSlots.ForEach(tally.CountFeatures);
        Level.PictureSlots.ForEach(tally.CountSlot);
        foreach (var painter in Level.ConveyorPainters)
            tally.HiddenRow(BlockShape.Box).Slots += painter.Colors.Count;
    }

    sealed class Tally(LevelRecords records)
    {
        const int Total = -1;

        readonly System.Collections.Generic.OrderedDictionary<(RowKind, int, BlockShape), StatItem> _rows = [];
        readonly HashSet<int> _countedContainers = [];

        enum RowKind
        {
            Color,
            Shape,
            Hidden,
            Scissors,
            Keys,
        }

        /// <summary>The rows in the order in which they were first met.</summary>
        public IEnumerable<StatItem> Rows => _rows.Values;

        public StatItem HiddenRow(BlockShape shape) => Row(RowKind.Hidden, Total, shape, shape.ToIcon());

        public void CountSlot(ColorSlotData slot)
        {
            if (slot is not ContainerSlotData cell || !records.Has<PhantomBoxData>(cell.OwnerID))
            {
                ColorRow(slot.Color, slot.Shape).Slots++;
                ShapeRow(slot.Shape).Slots++;
            }
            CountFeatures(slot);
        }

        public void CountFeatures(ObjectData slot)
        {
            foreach (var feature in records.OwnedBy(slot.ID))
                if (feature.InnerBlock() is { } block)
                {
                    var shape = feature is BombColorData ? BlockShape.Cylinder : block.Shape;
                    ColorRow(block.Color, shape).Blocks++;
                    ShapeRow(shape).Blocks++;
                    if (feature.HiddenColor() != null)
                        HiddenRow(shape).Blocks++;
                }
                else if (feature is ContainerPairKeyData key)
                    foreach (var row in PairRows(key.Skin, key.Color))
                        row.Blocks++;
        }

        public void CountPairBlockerOnce(int containerId)
        {
            if (
                !_countedContainers.Add(containerId)
                || records.FeatureOf<ContainerPairBlockerData>(containerId) is not { } blocker
            )
                return;
            foreach (var row in blocker.Colors.SelectMany(color => PairRows(blocker.Skin, color)))
                row.Slots++;
        }

        StatItem ColorRow(int color, BlockShape shape) =>
            color < 0 ? HiddenRow(shape) : Row(RowKind.Color, color, shape, shape.ToIcon());

        StatItem ShapeRow(BlockShape shape) => Row(RowKind.Shape, Total, shape, shape.ToIcon());

        StatItem[] PairRows(ContainerPairBlockerSkin skin, int color) =>
            skin == ContainerPairBlockerSkin.CutRope
                ?
                [
                    Row(RowKind.Scissors, color, default, skin.ToIcon()),
                    Row(RowKind.Scissors, Total, default, skin.ToIcon()),
                ]
                : [Row(RowKind.Keys, 0, default, skin.ToIcon())];

        StatItem Row(RowKind kind, int color, BlockShape shape, StatItemIcon icon)
        {
            if (!_rows.TryGetValue((kind, color, shape), out var row))
                _rows[(kind, color, shape)] = row = new(icon, color) { IsHidden = kind == RowKind.Hidden };
            return row;
        }
    }
}
