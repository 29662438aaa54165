using Kernel.Blocks;
using Kernel.Containers;

namespace Levels.Making;

/// <summary>A container being generated.</summary>
/// <param name="color">The color that the layout gives to it, if any.</param>
sealed class DraftContainer(ContainerData record, int? color = null)
{
    public int? Color => color;
    public ContainerData Record => record;
    public Vector2Int Size => record.Size;
    public BlockKey?[] Targets { get; } = new BlockKey?[record.Size.X * record.Size.Y];
    public BlockKey?[] Holds { get; } = new BlockKey?[record.Size.X * record.Size.Y];
    public List<DraftContainer> Covers { get; } = [];
    public List<DraftContainer> CoveredBy { get; } = [];
    public bool IsCrate => Array.TrueForAll(Targets, kind => kind == null);

    /// <summary>The container's position in the intended order of completion.</summary>
    public int Finishes { get; set; }
    public int Opens => CoveredBy.Select(container => container.Finishes).DefaultIfEmpty(0).Max();

    /// <summary>
    /// Returns a pattern's cells, flipped so that opposite sides of the field mirror each other.
    /// </summary>
    public string Cells(Pattern pattern) => pattern.Cells(record.Position.X > 0.01f, record.Position.Y < -0.01f);
}
