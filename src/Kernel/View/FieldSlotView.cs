using Engine.Graphics;
using Kernel.Animations;
using Kernel.Level;

namespace Kernel.View;

/// <summary>
/// Base class of the views of cells outside containers. It takes presses and holds the cell's features.
/// </summary>
/// <param name="size">The side of the clickable square, in level units.</param>
/// <param name="featureDepth">The depth of attached views.</param>
public abstract class FieldSlotView<TModel>(float size, float featureDepth = Depth.Block)
    : LevelObjectView<TModel>,
        IAttachable
    where TModel : class, ISlot
{
    public void Attach(GraphObjectView view) => AttachTo(view, Object, featureDepth);

    protected override void Added() =>
        Object.Add(new HitArea(new(size))).Pressed += isDown =>
        {
            if (isDown)
                Views.Press(Model, Object.WorldPosition());
        };
}
