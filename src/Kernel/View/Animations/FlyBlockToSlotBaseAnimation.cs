using System.Collections;
using System.Numerics;
using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.View;

/// <summary>Flies a block to a target that may be moving: it waits, rises above all layers, flies and drops.</summary>
internal abstract class FlyBlockToSlotBaseAnimation(IBlockColorFeature block) : CoreGraphAnim
{
    const float Wait = 0.1f,
        Flight = 0.35f,
        Drop = 0.12f,
        Landing = 0.3f;

    /// <summary>The height at which the block arrives above its target.</summary>
    const float DropHeight = 0.45f;

    [LayoutRef]
    readonly IBlockColorFeature _blockModel = block;

    [LayoutInjectView(nameof(_blockModel))]
    readonly GraphObjectView _blockView = null!;

    protected GraphObjectView BlockView => _blockView;

    /// <summary>Called when the block lands.</summary>
    protected virtual void OnDrop() { }

    /// <summary>Called when the block has settled after its landing.</summary>
    protected virtual void PlayCompleted() => CompleteImmediately();

    protected IEnumerator Fly(SceneObject place)
    {
        var (o, look) = (_blockView.Object, (IBlockColorFeatureView)_blockView);
        look.SpringEffect.PlayExtract();
        yield return Delay(Wait); // The block keeps moving with its old parent.
        o.MoveTo(place, keepPlace: true);

        var scale = o.Scale;
        var start = o.WorldPosition();
        start.Z = Views.GetLayerMaxPosition(start.Z);
        yield return Interpolate(
            0f,
            1,
            Flight,
            t =>
            {
                o.SetWorldPosition(Vector3.Lerp(start, place.WorldPosition() with { Z = start.Z }, Ease.InQuad(t)));
                o.Scale = Vector3.Lerp(scale, Vector3.One, t);
                look.Raise = Ease.OutQuad(Math.Min(1, t * 4)) * (1 - (1 - DropHeight) * t * t);
            },
            Ease.InOutQuad
        );
        yield return Interpolate(
            1f,
            0,
            Drop,
            t =>
            {
                o.SetWorldPosition(place.WorldPosition() with { Z = start.Z });
                look.Raise = DropHeight * t;
            },
            Ease.InQuad
        );

        look.SpringEffect.PlayLanding();
        var color = Views.Palette.GetBlockColorPalette(_blockModel.Color);
        Views.PlayEffect<LandingEffect>(place.WorldPosition(), effect => effect.Color = color).Forget();
        Views.PlayHaptic(HapticType.FigureDrop);
        OnDrop();

        o.SetWorldPosition(place.WorldPosition());
        yield return Delay(Landing - Drop);
        PlayCompleted();
    }
}
