using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Processes;

namespace Kernel.Moves;

/// <summary>A hidden block passes a painter that still has colours.</summary>
public sealed class ConveyorPaintBlockModel() : MoveRequest(LevelObjectType.ConveyorPainter)
{
    public IConveyorPainter ConveyorPainterModel { get; private set; } = null!;
    public IHiddenBlock BlockHiddenModel { get; private set; } = null!;

    public ConveyorPaintBlockModel With(IConveyorPainter painter, IHiddenBlock block)
    {
        (ConveyorPainterModel, BlockHiddenModel) = (painter, block);
        return this;
    }
}
