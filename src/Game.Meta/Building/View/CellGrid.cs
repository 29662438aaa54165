using System.Numerics;
using Game.Art;

namespace Game.Meta.Building;

/// <summary>Places the cells of a stage in the world, centered on the origin, and projects the world to the screen.</summary>
/// <param name="Center">The horizontal cell coordinates that lie on the origin, with the lowest layer as y.</param>
/// <param name="Zoom">The size of a block relative to one on the conveyor.</param>
readonly record struct CellGrid(Vector3 Center, float Zoom)
{
    /// <summary>The cells that fit inside the conveyor, along x and z and upwards.</summary>
    public const int MaxWidth = 10,
        MaxLayers = 24;

    const float MaxZoom = 1.9f;

    /// <summary>The size of a block in world units.</summary>
    public static readonly Vector3 CellSize = new(0.5f, 0.402f, 0.5f);

    /// <summary>Returns the grid on which the cells fill the room inside the conveyor.</summary>
    public static CellGrid Fit(IEnumerable<Vector3Int> cells)
    {
        var points = cells.Select(ToVector).DefaultIfEmpty().ToList();
        var (min, max) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        var size = max - min + Vector3.One;
        var zoom = Math.Min(Math.Min(MaxWidth / Math.Max(size.X, size.Z), MaxLayers / size.Y), MaxZoom);
        return new(((min + max) / 2) with { Y = min.Y }, zoom);
    }

    /// <summary>Returns the offset of a world position from the origin, in the units of <see cref="StageArt"/>.</summary>
    public static Vector2 Project(Vector3 world)
    {
        var cells = world / CellSize;
        var point = StageArt.Place(cells.X, cells.Z, cells.Y);
        return new(point.X, point.Y);
    }

    /// <summary>Returns the center of the cell's floor.</summary>
    public Vector3 GetCellCenterWorld(Vector3Int cell) => (ToVector(cell) - Center) * CellSize * Zoom;

    /// <summary>Returns the cell of a layer whose floor is seen at a projected point.</summary>
    public Vector3Int CellAt(Vector2 point, int layer)
    {
        point /= Zoom;
        var across = point.X / StageArt.HalfWidth;
        var along = (point.Y + (layer - Center.Y) * StageArt.Layer) / StageArt.HalfDepth;
        return new(
            (int)MathF.Round((along + across) / 2 + Center.X),
            layer,
            (int)MathF.Round((along - across) / 2 + Center.Z)
        );
    }

    static Vector3 ToVector(Vector3Int cell) => new(cell.X, cell.Y, cell.Z);
}
