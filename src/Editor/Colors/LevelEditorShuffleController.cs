namespace Editor.Colors;

enum ShuffleMode
{
    ByContainer,
    RandomBlocks,
    NoRules,
}

enum ShuffleDirection
{
    Random,
    FromBottomToTop,
    FromTopToBottom,
}

/// <summary>
/// Deals the containers' slot colors out among their plain, mystery and boxed blocks. Neither operation can be undone,
/// and both empty the history.
/// </summary>
sealed class LevelEditorShuffleController(LevelModelEditor editor, IUndoManager history, Random random)
{
    /// <summary>Exchanges colors between pairs of blocks, starting from the slots' own colors.</summary>
    /// <param name="colorLimit">How many different colors the exchanges may bring into one container.</param>
    public void Shuffle(ShuffleMode mode, ShuffleDirection direction, int colorLimit)
    {
        LevelOverlaps.Compute(editor.LevelData);
        var containers = Collect();
        List<Cell> cells = [.. containers.SelectMany(static container => container.Cells)];
        var order =
            mode == ShuffleMode.ByContainer
                ? InOrder(containers, direction, static container => container.Layer)
                    .SelectMany(static container => container.Cells)
                : InOrder(cells, direction, static cell => cell.Container.Layer);
        foreach (var cell in order.Where(static cell => !cell.IsExchanged))
        {
            var partners = cells.FindAll(other =>
                !other.IsExchanged
                && other.Color != cell.Color
                && (mode == ShuffleMode.NoRules || MayMove(cell, other) && MayMove(other, cell))
                && cell.Container.CanAddColor(other.Color, colorLimit)
                && other.Container.CanAddColor(cell.Color, colorLimit)
            );
            if (partners.Count > 0)
                Exchange(cell, partners[random.Next(partners.Count)]);
        }
        foreach (var container in containers)
        foreach (
            var (cell, color) in container.Cells.Zip(container.Cells.Select(static cell => cell.Color).Order().ToList())
        )
            cell.Color = color;
        Write(cells);
    }

    /// <summary>Gives every block the color of its slot.</summary>
    public void ResetColors() => Write(Collect().SelectMany(static container => container.Cells));

    /// <summary>A color must not go up into a container that covers its own, nor under one that wants it.</summary>
    static bool MayMove(Cell from, Cell to) =>
        !to.Container.Data.CoveredIds.Contains(from.Container.Data.ID)
        && !to.Container.WantedAbove.Contains(from.Color);

    static void Exchange(Cell a, Cell b)
    {
        (a.Color, b.Color) = (b.Color, a.Color);
        a.IsExchanged = b.IsExchanged = true;
        a.Container.Received.Add(a.Color);
        b.Container.Received.Add(b.Color);
    }

    IEnumerable<T> InOrder<T>(List<T> items, ShuffleDirection direction, Func<T, int> layerOf)
    {
        var shuffled = items.ToList().Shuffle(random);
        return direction switch
        {
            ShuffleDirection.FromBottomToTop => shuffled.OrderBy(layerOf),
            ShuffleDirection.FromTopToBottom => shuffled.OrderByDescending(layerOf),
            _ => shuffled,
        };
    }

    List<Group> Collect()
    {
        var level = editor.LevelData;
        var containers = level.CellBlocks.ToDictionary(static data => data.ID, static data => new Group(data));
        foreach (var slot in level.CellSlots.Where(static slot => slot.Color >= 0))
        {
            var container = containers[slot.OwnerID];
            foreach (var id in container.Data.CoveredIds)
                containers.GetValueOrDefault(id)?.WantedAbove.Add(slot.Color);
            if (editor.Records.BlockOn(slot.ID) is { } block && (block is BlockColorData || block.IsColorKeeper()))
                container.Cells.Add(new(container, block) { Color = slot.Color });
        }
        return [.. containers.Values];
    }

    void Write(IEnumerable<Cell> cells)
    {
        history.AddAction(
            new Edit(edit =>
            {
                foreach (var cell in cells)
                    edit.SetBlockKey(cell.Block, new(cell.Color, cell.Block.InnerBlock()!.Shape));
            })
        );
        history.Reset();
    }

    sealed class Group(ContainerData data)
    {
        public ContainerData Data => data;
        public int Layer => data.GetLayer() ?? 0;
        public List<Cell> Cells { get; } = [];

        /// <summary>The slot colors of the containers that cover this one.</summary>
        public HashSet<int> WantedAbove { get; } = [];

        public HashSet<int> Received { get; } = [];

        public bool CanAddColor(int color, int limit) => Received.Contains(color) || Received.Count < limit;
    }

    sealed class Cell(Group container, FeatureOwnerData block)
    {
        public Group Container => container;
        public FeatureOwnerData Block => block;
        public int Color { get; set; }
        public bool IsExchanged { get; set; }
    }
}
