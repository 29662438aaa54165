using Kernel.Level;

namespace Kernel.Conveyor;

public sealed class ConveyorPortalModel(ConveyorPortalData data) : MechanicModel<ConveyorPortalData>(data)
{
    public int LinkedSegmentID => Data.LinkedSegmentID;

    /// <summary>Both portals of a pair show the same color.</summary>
    public int ColorIndex { get; internal set; }

    internal bool IsPaired { get; set; }
}
