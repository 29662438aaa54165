namespace Core.Rewards;

/// <summary>A module that the reward window shows and opens before the first page, such as a chest.</summary>
public interface IRewardIconView : IUIModule
{
    Task Show(CancellationToken ct);
    Task Open(CancellationToken ct);
    Task Hide(CancellationToken ct);
}

/// <summary>A reward icon that is played by the triggers "Show", "Open" and "Hide" of its animator.</summary>
public abstract class RewardIconView : UIModule, IRewardIconView
{
    public const string SHOW = "Show",
        OPEN = "Open",
        HIDE = "Hide";

    [Inject]
    readonly Loop _loop = null!;

    protected RewardIconView() => Animator = Object.Add(new StateAnimator { IsUnscaled = true });

    protected StateAnimator Animator { get; }

    public Task Show(CancellationToken ct) => PlayAnimation(SHOW, ct);

    public Task Open(CancellationToken ct) => PlayAnimation(OPEN, ct);

    public Task Hide(CancellationToken ct) => PlayAnimation(HIDE, ct);

    /// <summary>Waits for the length of the state, unless the trigger did not start one.</summary>
    Task PlayAnimation(string trigger, CancellationToken ct)
    {
        Animator.SetTrigger(trigger);
        return Animator.Rounds == 0 ? _loop.DelayUnscaled(Animator.Length, ct) : Task.CompletedTask;
    }
}
