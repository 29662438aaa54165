using Engine.Graphics;
using Kernel.Art;
using Kernel.Conveyor;

namespace Kernel.View;

/// <summary>Follows its model round the conveyor. Only its own picture turns with the way: what it carries stays upright, and so does its light.</summary>
public abstract class ConveyorRiderView<TModel>(Sprite sprite, float unit, float depth) : LevelObjectView<TModel>, IAttachable
    where TModel : ConveyorRiderModel
{
    WorldSprite _picture = null!;

    protected override void Added() => _picture = Object.Add(new WorldSprite { Sprite = sprite, Unit = unit });

    protected override void OnInitialize() => Follow();

    protected override void LateUpdate(float dt) => Follow();

    public void Attach(GraphObjectView view)
    {
        view.Object.MoveTo(Object);
        view.Object.SetLocalPose(Pose.Identity);
    }

    void Follow()
    {
        var (position, way) = (Model.Position, Model.Position - Model.PrevPosition);
        Object.Position = position with { Z = depth };
        if (way.LengthSquared() is > 1e-8f and < 1) _picture.Angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }
}

public sealed class ConveyorSlotView() : ConveyorRiderView<ConveyorSlotModel>(Carriage, ViewUnits.Cell, Depth.Carriage)
{
    static readonly Sprite Carriage = new(BeltArt.Carriage);
}

public sealed class ConveyorArrowView() : ConveyorRiderView<ConveyorArrowModel>(Arrow, ViewUnits.Belt, Depth.Arrow)
{
    static readonly Sprite Arrow = new(BeltArt.Arrow);
}
