using System.Numerics;
using Engine.Graphics;
using Kernel.Animations;
using Kernel.Art;
using Kernel.Containers;

namespace Kernel.View;

/// <summary>Base class of the views that are drawn over a container and darken while it is covered.</summary>
/// <param name="depth">The drawing depth relative to the container.</param>
public abstract class ContainerFeatureView<TModel>(float depth) : LevelObjectView<TModel>, IFadeAbleView
    where TModel : class, IContainerFeature
{
    protected ContainerModel Owner => Model.OwnerModel;

    /// <summary>The size of the container's cells, in recipe units.</summary>
    protected Vector2 Size => new Vector2(Owner.Size.X, Owner.Size.Y) * 100;

    /// <summary>The size of the container including its rim, in recipe units.</summary>
    protected Vector2 OuterSize => Size + new Vector2(2 * TrayArt.Rim);

    protected Color Tint { get; private set; }

    /// <summary>How much the container looks covered, from 0 to 1.</summary>
    protected float Fade { get; private set; }

    public override void UpdateView(IGraphViewFormat? format = null) => SetFade(Owner.IsOverlapped ? 1 : 0);

    public void SetFade(float value)
    {
        Fade = value;
        Tint = Color.Lerp(Color.White, Views.Palette.SlotsInactiveColor, value);
    }

    protected abstract void Draw(Painter painter);

    /// <summary>Cancels the container's rotation, so that numbers and icons stay upright.</summary>
    protected void TurnUpright(Painter painter) => painter.Turn(-Owner.Rotation);

    protected override void Added() => DrawnPart.AddTo(Object, depth, Draw);

    protected override void OnInitialize() => UpdateView();
}
