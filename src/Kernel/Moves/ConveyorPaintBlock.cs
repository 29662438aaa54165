using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>The request made when a hidden block passes a painter that has colors left.</summary>
internal sealed class ConveyorPaintBlockModel() : MoveRequest(LevelObjectType.ConveyorPainter)
{
    public IConveyorPainter ConveyorPainterModel { get; private set; } = null!;
    public IHiddenBlock BlockHiddenModel { get; private set; } = null!;

    public ConveyorPaintBlockModel With(IConveyorPainter painter, IHiddenBlock block)
    {
        ConveyorPainterModel = painter;
        BlockHiddenModel = block;
        return this;
    }
}
