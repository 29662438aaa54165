using System.Numerics;

namespace Core.Fly;

/// <summary>Reacts when granted items land on its object: once per copy, and once more after the last.</summary>
public abstract class FlyReactionBase : Component, IEventListener
{
    public const string REACT = "React",
        COMPLETE = "Complete";

    [Inject]
    protected readonly IAudioManager AudioManager = null!;

    [Inject]
    protected readonly IHapticManager HapticManager = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly List<string> _anchors = [];

    /// <summary>
    /// Receives the triggers <see cref="REACT"/> and <see cref="COMPLETE"/>. See <see cref="AddBounce"/>.
    /// </summary>
    public StateAnimator? Animator { get; init; }

    /// <summary>The sound of each landing.</summary>
    public AudioReference? ReactSfx { get; init; }

    /// <summary>Selects the haptic of a landing.</summary>
    public bool IsHardCurrency { get; init; }

    /// <summary>Whether it also reacts while its object is inactive.</summary>
    public bool ListenAlways { get; init; }

    /// <summary>Whether its object is the landing anchor of its items while it is active.</summary>
    public bool UseAnchors { get; init; }

    public bool IsListenerActive => !IsDestroyed && (ListenAlways || IsActive);
    public bool IsListenerKilled => IsDestroyed;

    /// <summary>The items that the reaction stands for.</summary>
    protected abstract IEnumerable<ItemReference> Items { get; }

    /// <summary>
    /// Adds the standard reaction animator to an object: a small bounce per landing and a larger one at the end.
    /// </summary>
    public static StateAnimator AddBounce(SceneObject target)
    {
        const string Idle = "Idle";
        return target
            .Add(new StateAnimator { IsUnscaled = true })
            .With(new AnimatorState(Idle, 0, _ => target.Scale = Vector3.One))
            .With(new AnimatorState(REACT, 0.18f, t => Swell(0.22f * (1 - t))))
            .With(new AnimatorState(COMPLETE, 0.35f, t => Swell(0.3f * (1 - Ease.OutBack(t)))))
            .With(new AnimatorTransition(null, REACT, REACT))
            .With(new AnimatorTransition(null, COMPLETE, COMPLETE))
            .With(new AnimatorTransition(REACT, Idle))
            .With(new AnimatorTransition(COMPLETE, Idle));

        void Swell(float amount) => target.Scale = new(new Vector2(1 + amount), 1);
    }

    /// <summary>Returns whether the pack grants one of the reaction's items.</summary>
    public virtual bool CanReact(IPack pack) => pack is not CountPack { Amount: < 1 } && Items.Contains(pack.Reference);

    protected override void Enabled() => RegisterAnchors();

    protected override void Disabled()
    {
        foreach (var id in _anchors)
            AnchorManager.Unregister(id, Object);
        _anchors.Clear();
    }

    // Injection also restores the anchors of objects that are kept for the next game state.
    [Inject]
    void RegisterAnchors()
    {
        Disabled();
        if (!UseAnchors || !IsActive)
            return;
        foreach (var item in Items.Distinct())
        {
            if (AnchorManager.VerifyId(item.AssetGUID) is not { } id)
                continue;
            AnchorManager.Register(id, Object);
            _anchors.Add(id);
        }
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransaction(Transaction transaction)
    {
        foreach (var pack in transaction.Packs.Where(CanReact))
            Observe(transaction.Context, pack.Reference).Forget();
    }

    async Task Observe(TransactionContext context, ItemReference item)
    {
        foreach (var flight in context.GetAnimationSources(item) ?? [])
            React(flight).Forget();
        await context.GetAnimationSource(item);
        await _loop.NextFrame();
        Animator?.SetTrigger(COMPLETE);
    }

    async Task React(Task flight)
    {
        await flight;
        if (IsDestroyed)
            return;
        Animator?.SetTrigger(REACT);
        AudioManager.PlaySound(ReactSfx);
        HapticManager.Play(IsHardCurrency ? HapticType.Selection : HapticType.SoftImpact);
    }
}

/// <summary>Reacts to the landing of the given items.</summary>
public class FlyReaction(params IReadOnlyList<ItemReference> items) : FlyReactionBase
{
    protected override IEnumerable<ItemReference> Items => items;
}
