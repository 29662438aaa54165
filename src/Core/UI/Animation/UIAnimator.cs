namespace Core.UI;

/// <summary>Plays the triggers "Show" and "Hide" of several animators at once.</summary>
public sealed class UIAnimator(params IReadOnlyList<StateAnimator> animators) : Component
{
    public const string SHOW = "Show",
        HIDE = "Hide";

    /// <summary>Seconds to wait instead of the length of the clips.</summary>
    public float? ShowDuration { get; init; }

    /// <inheritdoc cref="ShowDuration"/>
    public float? HideDuration { get; init; }

    public Task Show(CancellationToken ct = default) => PlayAnimation(SHOW, ShowDuration, ct);

    public Task Hide(CancellationToken ct = default) => PlayAnimation(HIDE, HideDuration, ct);

    public Task PlayAnimation(string trigger, float? duration = null, CancellationToken ct = default) =>
        Task.WhenAll(animators.Select(animator => Play(animator, trigger, duration, ct)));

    /// <summary>Plays in unscaled time, because a screen can open while the game is paused.</summary>
    static Task Play(StateAnimator animator, string trigger, float? duration, CancellationToken ct)
    {
        animator.IsUnscaled = true;
        animator.ResetTriggers();
        animator.SetTrigger(trigger);
        return duration is { } seconds
            ? animator.Object.Scene!.Loop.DelayUnscaled(seconds, ct)
            : animator.UntilPlayed(ct);
    }
}
