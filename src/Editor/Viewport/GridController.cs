namespace Editor.Viewport;

/// <summary>The grid to which the tools snap positions.</summary>
sealed class GridController
{
    static readonly float[] GridSizes = [0.5f, 1, 2, 4];

    public Vector2 Center { get; set; }
    public bool IsEnabled { get; set; }

    public int GridSizeIndex
    {
        get;
        set => field = Math.Clamp(value, 0, GridSizes.Length - 1);
    }

    public float GridSize => GridSizes[GridSizeIndex];

    /// <summary>The distance between grid points, in level units.</summary>
    public float Step => GridSize * LevelEditorView.CELL_SIZE;

    public Vector2 SnapToGrid(Vector2 position) => IsEnabled ? GetSnapPosition(position) : position;

    public Vector2 GetSnapPosition(Vector2 position) =>
        (Vector2.Round((position - Center) / Step) * Step + Center).Rounded();
}

/// <summary>A movable grid of cells, on which towers and pictures are painted.</summary>
sealed class LevelEditorGridLayout(float blockSize)
{
    public float BlockSize => blockSize;

    /// <summary>The center of cell (0, 0).</summary>
    public Vector2 Position { get; set; }

    public bool IsActive { get; set; }

    public Vector2Int GetCoord(Vector2 position)
    {
        var cell = Vector2.Round((position - Position) / blockSize, MidpointRounding.AwayFromZero);
        return new((int)cell.X, (int)cell.Y);
    }
}
