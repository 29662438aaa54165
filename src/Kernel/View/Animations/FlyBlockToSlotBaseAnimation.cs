using System.Collections;
using System.Numerics;
using Kernel.Animations;
using Kernel.Blocks;

namespace Kernel.View;

/// <summary>A block's flight to a place that may be moving: it waits, rises above everything, flies, and settles.</summary>
public abstract class FlyBlockToSlotBaseAnimation : CoreGraphAnim
{
    const float Wait = 0.1f, Flight = 0.35f, Settling = 0.12f;

    /// <summary>How much larger it looks up there.</summary>
    const float Lift = 0.22f;

    /// <summary>The block touches its place.</summary>
    protected virtual void OnDrop() { }

    protected IEnumerator Fly(GraphObjectView view, IBlock block, SceneObject place)
    {
        var o = view.Object;
        yield return Delay(Wait);   // it rides on meanwhile
        o.MoveTo(place, keepPlace: true);

        var start = o.WorldPosition();
        var top = Views.GetLayerMaxPosition(start.Z);
        yield return Interpolate(0f, 1, Flight, p =>
        {
            var height = Ease.OutQuad(Math.Min(1, p * 7));
            o.SetWorldPosition(Vector3.Lerp(start, place.WorldPosition(), Ease.InQuad(p)) with { Z = start.Z + (top - start.Z) * height });
            o.Scale = new(1 + Lift * height * (1 - 0.5f * p));
        }, Ease.InOutQuad);

        Views.PlayEffect<LandingEffect>(place.WorldPosition(), effect => effect.Colour = Views.ColourOf(block.Color)).Forget();
        OnDrop();
        var (from, size) = (o.WorldPosition(), o.Scale.X);
        yield return Interpolate(0f, 1, Settling, t =>
        {
            o.SetWorldPosition(Vector3.Lerp(from, place.WorldPosition() with { Z = from.Z }, t));
            var squash = 0.1f * MathF.Sin(t * MathF.PI);
            o.Scale = new Vector3(1 + squash, 1 - squash, 1) * (size + (1 - size) * t);
        }, Ease.OutCirc);
    }
}
