namespace Kernel.Level;

/// <summary>A feature on a cell that is blocked while the cell is unreachable.</summary>
public interface ISlotFeature : IFeatureSlave
{
    bool IsBlocked { get; set; }
}
