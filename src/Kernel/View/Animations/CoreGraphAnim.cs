using System.Collections;
using Core.Animators;
using Kernel.Animations;
using Kernel.Level;

namespace Kernel.View;

/// <summary>A level animation with access to the <see cref="View.ViewManager"/>.</summary>
public abstract class CoreGraphAnim : GraphAnim
{
    protected ViewManager Views => (ViewManager)ViewManager;
    protected ViewConfig ViewConfig => Views.Level.ViewConfig;

    /// <summary>Returns the easing between the uncovered and the covered look.</summary>
    protected Func<float, float> FadeEase(bool covers) =>
        (covers ? ViewConfig.FoldCubeCurve : ViewConfig.UnfoldCubeCurve).At;

    protected void PlaySound(SoundType cue) => Views.Sounds.Play(cue);

    protected void PlayOneShot(SoundType cue) => Views.Sounds.PlayOneShot(cue);

    protected void PlayHaptic(HapticType type) => Views.PlayHaptic(type);

    protected void ShowInGameEmotion(InGameEmotionTriggerType trigger, IAnimationTarget target) =>
        Views.ShowInGameEmotion(trigger, target);

    /// <summary>Plays a burst of particles at an object, without waiting for it.</summary>
    protected void PlayerEffect(Burst burst, SceneObject at) =>
        Views.PlayEffect<BurstEffect>(at.WorldPosition(), burst).Forget();
}

/// <summary>A level animation that completes immediately.</summary>
public abstract class CoreImmediateGraphAnim : CoreGraphAnim
{
    public sealed override IEnumerator Play()
    {
        CompleteImmediately();
        yield break;
    }
}
