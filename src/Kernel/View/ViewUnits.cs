using Kernel.Art;
using Kernel.Containers;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Level units for each unit of a recipe: cells and the conveyor are drawn to measures of their own.</summary>
static class ViewUnits
{
    public const float Cell = ContainerModel.SLOT_SIZE / 100;
    public const float Belt = LevelModel.SEGMENT_SIZE / BeltArt.Segment;
}
