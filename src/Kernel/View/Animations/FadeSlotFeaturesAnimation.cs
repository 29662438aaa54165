using System.Collections;
using Kernel.Animations;
using Kernel.Level;

namespace Kernel.View;

/// <summary>Base class of animations that fade the features of cells between their blocked and unblocked look.</summary>
internal abstract class FadeSlotFeaturesAnimation(IEnumerable<IFeatureSlave> features) : CoreGraphAnim
{
    const float Duration = 0.2f;

    [LayoutRef]
    readonly IFeatureSlave[] _features = [.. features.Where(static feature => feature is not INonView)];

    [LayoutInjectView(nameof(_features), LayoutInjectViewFlags.AllowNull)]
    readonly GraphObjectView?[] _featureViews = [];

    public override void CompleteImmediately()
    {
        foreach (var feature in _features)
            Views.FindView<GraphObjectView>(feature)?.UpdateView();
    }

    /// <param name="invert">Whether the features become blocked.</param>
    protected IEnumerator FadeFeatures(bool invert) =>
        Interpolate(
            invert ? 0f : 1,
            invert ? 1 : 0,
            Duration,
            value =>
            {
                foreach (var view in _featureViews)
                    (view as IFadeAbleView)?.SetFade(value);
            },
            FadeEase(invert)
        );
}
