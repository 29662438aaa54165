namespace Game.Meta.Building;

enum EditMode
{
    None = 0,
    Draw = 1,
}

/// <summary>One block in the grid builder.</summary>
sealed class GridElementView(GridElement element)
{
    public GridElement Element { get; set; } = element;
    public bool IsShown { get; set; } = true;
    public Vector3Int Position => Element.Position;
}

/// <summary>The operations with which a designer authors a stage. They log in Russian, the designers' language.</summary>
sealed class GridBuilder
{
    Vector3Int? _lastClickedCell;

    /// <summary>The grid that <see cref="BuildGrid"/> reads and <see cref="SaveChangesToGridData"/> replaces.</summary>
    public GridData? GridData { get; set; }

    /// <summary>All blocks, in the order in which they were made.</summary>
    public List<GridElementView> Root { get; } = [];

    public EditMode Mode { get; set; }
    public MetaBuildingFormType DrawFormType { get; set; }
    public MetaBuildingFormColor DrawFormColor { get; set; }
    public MetaBuildingFormColor SearchColor { get; set; }
    public MetaBuildingFormColor ChangeColor { get; set; }

    /// <summary>The blocks by layer, from the bottom up.</summary>
    IEnumerable<IGrouping<int, GridElementView>> Layers =>
        Root.GroupBy(view => view.Position.Y).OrderBy(layer => layer.Key);

    public void BuildGrid()
    {
        if (GridData is not { Elements.Count: > 0 } grid)
        {
            Log.Error("GridBuilder.BuildGrid: _gridData не назначен или пуст.");
            return;
        }
        Clear();
        Root.AddRange(grid.Elements.Select(element => new GridElementView(element)));
        RebuildLayersFromRoot();
    }

    public void CreateGridObject(Vector3Int position, MetaBuildingFormType formType, MetaBuildingFormColor formColor)
    {
        if (HasObjectAtCell(position))
            WarnOfDuplicate(position);
        else
            Root.Add(new(new(position, formType, formColor)));
    }

    /// <summary>Adds a full layer above the highest one.</summary>
    public void CreateLayerFromBottom()
    {
        var y = Layers.LastOrDefault()?.Key + 1 ?? 0;
        for (var x = 0; x < CellGrid.MaxWidth; x++)
        for (var z = 0; z < CellGrid.MaxWidth; z++)
            CreateGridObject(new(x, y, z), DrawFormType, DrawFormColor);
    }

    /// <summary>Draws with the brush. A drag paints each cell once.</summary>
    public void HandleSceneClick(Vector3Int cell)
    {
        if (cell == _lastClickedCell)
            return;
        _lastClickedCell = cell;
        if (Mode == EditMode.Draw && !HasObjectAtCell(cell))
            CreateGridObject(cell, DrawFormType, DrawFormColor);
    }

    public GridElementView? Find(Vector3Int cell) => Root.Find(view => view.Position == cell);

    public bool HasObjectAtCell(Vector3Int cell) => Find(cell) != null;

    /// <summary>Gives a block the brush's shape and color.</summary>
    public void RebuildGridObject(GridElementView view) =>
        view.Element = new(view.Position, DrawFormType, DrawFormColor);

    /// <summary>Replaces <see cref="SearchColor"/> with <see cref="ChangeColor"/>.</summary>
    public void ChangeObjects()
    {
        foreach (var view in Root.Where(view => view.Element.MetaBuildingFormColor == SearchColor))
            view.Element = view.Element with { MetaBuildingFormColor = ChangeColor };
    }

    public void ActivateAllLayers(bool active) => Root.ForEach(view => view.IsShown = active);

    /// <summary>Shows or hides one more layer, counted from the bottom or from the top.</summary>
    public void SetLayersActiveFromBottom(bool active, bool bottom)
    {
        if (Root.Count == 0)
            Log.Warning("GridBuilder.SetLayersActiveFromBottom: слои не найдены.");
        var next = (bottom ? Layers : Layers.Reverse()).FirstOrDefault(layer =>
            layer.Any(view => view.IsShown != active)
        );
        foreach (var view in next ?? Enumerable.Empty<GridElementView>())
            view.IsShown = active;
    }

    /// <summary>Reduces the highest shown layer to the first and last blocks of its rows and columns.</summary>
    public void CleanInsideBlocksOfTopLayer()
    {
        if (Layers.LastOrDefault(layer => layer.Any(view => view.IsShown)) is not { } top)
        {
            var reason = Root.Count == 0 ? "слои не найдены." : "активных объектов на верхних слоях не найдено.";
            Log.Warning($"GridBuilder.CleanInsideBlocksOfTopLayer: {reason}");
            return;
        }
        var cells = top.Where(view => view.IsShown).Select(view => view.Position).ToList();
        var inside = cells
            .Where(cell =>
                cells.Exists(other => other.Z == cell.Z && other.X < cell.X)
                && cells.Exists(other => other.Z == cell.Z && other.X > cell.X)
                && cells.Exists(other => other.X == cell.X && other.Z < cell.Z)
                && cells.Exists(other => other.X == cell.X && other.Z > cell.Z)
            )
            .ToHashSet();
        Root.RemoveAll(view => inside.Contains(view.Position));
    }

    /// <summary>Removes every block whose cell an earlier one occupies.</summary>
    public void RebuildLayersFromRoot()
    {
        var kept = Root.DistinctBy(view => view.Position).ToList();
        foreach (var duplicate in Root.Except(kept))
            WarnOfDuplicate(duplicate.Position);
        Root.Clear();
        Root.AddRange(kept);
    }

    public void Clear() => Root.Clear();

    public GridData SaveChangesToGridData(Vector3Int offset = default)
    {
        Log.Info("Изменения сохранены в GridData.");
        return GridData = new([.. Root.Select(view => view.Element with { Position = Move(view.Position) })]);

        Vector3Int Move(Vector3Int cell) => new(cell.X + offset.X, cell.Y + offset.Y, cell.Z + offset.Z);
    }

    static void WarnOfDuplicate(Vector3Int cell) =>
        Log.Warning(
            $"GridBuilder.CreateGridObject: Объект с именем GridElement_{cell.X}_{cell.Y}_{cell.Z} "
                + $"уже существует на позиции ({cell.X}, {cell.Y}, {cell.Z}). Пропускаем создание."
        );
}
