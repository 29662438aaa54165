using Kernel.Blocks;
using Kernel.Containers;

namespace Levels.Making;

/// <summary>A container being generated.</summary>
sealed class DraftTray(ContainerData record)
{
    public ContainerData Record => record;
    public Vector2Int Size => record.Size;
    public BlockKey?[] Wants { get; } = new BlockKey?[record.Size.X * record.Size.Y];
    public BlockKey?[] Holds { get; } = new BlockKey?[record.Size.X * record.Size.Y];
    public List<DraftTray> Covers { get; } = [];
    public List<DraftTray> CoveredBy { get; } = [];
    public bool IsCrate => Array.TrueForAll(Wants, kind => kind == null);

    /// <summary>The container's position in the intended order of completion.</summary>
    public int Finishes { get; set; }
    public int Opens => CoveredBy.Select(tray => tray.Finishes).DefaultIfEmpty(0).Max();

    /// <summary>
    /// Returns a pattern's cells, flipped so that opposite sides of the field mirror each other.
    /// </summary>
    public string Cells(Pattern pattern) => pattern.Cells(record.Position.X > 0.01f, record.Position.Y < -0.01f);
}
