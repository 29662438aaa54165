using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>Gives hidden blocks that pass its segment their colours.</summary>
public interface IConveyorPainter : IFeatureSlave
{
    /// <summary>The remaining colours, the next one first.</summary>
    IReadOnlyList<int> Colors { get; }
}
