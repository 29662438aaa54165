using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Gives hidden blocks that pass its segment their colors.</summary>
internal interface IConveyorPainter : IFeatureSlave
{
    /// <summary>The remaining colors, the next one first.</summary>
    IReadOnlyList<int> Colors { get; }
}
