using System.Numerics;
using Engine.Graphics;

namespace Core.Items;

/// <summary>
/// The counter of one item, and the point on which its projectiles land. It shows a new balance once they have landed.
/// </summary>
public class ItemWidget(ItemReference item) : AnimatedWidget
{
    const float CountSeconds = 0.5f,
        LingerSeconds = 0.9f;
    const int Sparks = 6;

    static readonly Sprite Spark = ParticleArt.Spark;
    static readonly AudioReference Landing = new("sounds/land");

    [Inject]
    protected readonly ItemManager ItemManager = null!;

    [Inject]
    readonly ItemConfig _config = null!;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly Random _random = null!;

    /// <summary>The balance that is held back while projectiles fly.</summary>
    int? _count;

    /// <summary>The transactions whose projectiles are on their way to the counter.</summary>
    int _arrivals;
    bool _interactionAllowed = true;

    public ItemReference Item => item;
    public override string ID => item.ToString();

    /// <summary>The consumable plus the transient balance.</summary>
    public int Count => ItemManager.IsRegistered(item) ? ItemManager.CountOf(item) : 0;

    /// <summary>
    /// The number on screen, which lags behind <see cref="Count"/> while items fly and while it counts.
    /// </summary>
    public long Shown => Amount.Current;

    /// <summary>Whether it is above all windows, because items fly to it.</summary>
    public override bool IsInFront => _arrivals > 0 && State != WidgetState.Hidden;

    /// <summary>Called when the counter itself is clicked.</summary>
    public Action? Clicked
    {
        get => Frame.Clicked;
        set => Frame.Clicked = value;
    }

    /// <summary>Called when the plus button is clicked. Without it there is no such button.</summary>
    public Action? MoreClicked
    {
        get => Frame.More.Clicked;
        set
        {
            Frame.More.Clicked = value;
            if (Content != null)
                UpdateMoreButton();
        }
    }

    protected BurstAnimator Amount { get; } = new();
    protected CounterFrame Frame => field ??= new(null, Amount);

    /// <summary>Whether the plus button makes sense for the current balance.</summary>
    protected virtual bool OffersMore => true;

    protected override SceneObject AnchorTarget => Frame.Icon.Object;

    /// <summary>Hides the plus button and makes the counter ignore clicks, or undoes that.</summary>
    public void SetInteractionAllowed(bool allowed)
    {
        _interactionAllowed = allowed;
        if (Content != null)
            OnUpdateState(instant: false);
    }

    /// <summary>Returns whether a pack changes what the counter shows.</summary>
    public virtual bool CheckPack(IPack pack) => pack.Reference == item;

    public void UpdateCount(int count, bool instant)
    {
        Amount.Animate(count, instant ? 0 : CountSeconds);
        OnUpdateCount(count);
    }

    /// <summary>Shows the balance that was held back, if there is one.</summary>
    public void UpdateCount()
    {
        if (_count is not { } count)
            return;
        _count = null;
        UpdateCount(count, instant: false);
    }

    /// <summary>Called after each new number.</summary>
    protected virtual void OnUpdateCount(int count) { }

    protected override Element Build()
    {
        Frame.Icon.ShowPack(new ConsumablePack(item), PackDisplay.DefaultSpriteID);
        var sparks = new UIParticleSystem(Spark, 8 * Sparks) { Place = Frame.Icon.Place };
        sparks.Object.MoveTo(Frame.Object, Frame.Icon.Object.SiblingIndex);
        var animator = FlyReactionBase.AddBounce(Frame.Icon.Object);
        animator.Entered += state =>
        {
            if (state == FlyReactionBase.REACT)
                sparks.Particles.Burst(Vector2.Zero, Sparks, Theme.Gold.Tint.ToColor(), _random, 420, 40, 0.35f);
        };
        Frame.Object.Add(
            new FlyReaction(item)
            {
                Animator = animator,
                ReactSfx = Landing,
                IsHardCurrency = _config.Hard == item,
            }
        );
        UpdateMoreButton();
        return Frame;
    }

    protected override void Start() => ShowBalance();

    protected override void OnUpdateState(bool instant)
    {
        base.OnUpdateState(instant);
        IsInteractable &= _interactionAllowed;
        UpdateMoreButton();
        // A full-screen window would hide where the projectiles land.
        if (IsInFront)
            Sorting = UISortingLayer.UIForeground;
    }

    /// <summary>Shows the plus button only while it can be clicked.</summary>
    protected void UpdateMoreButton() =>
        Frame.More.Object.IsActiveSelf = IsInteractable && MoreClicked != null && OffersMore;

    // A pooled counter misses the transactions between two uses, and is injected again for each.
    [Inject]
    void ShowBalance()
    {
        if (item.IsReferenceValid() && _count == null)
            UpdateCount(Count, instant: true);
    }

    // Runs last, when the flights have been added to the context.
    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransactionComplete(Transaction transaction)
    {
        if (!transaction.Packs.Any(CheckPack))
            return;
        _count = Count;
        ShowAfter(transaction.Context.GetAnimationSource(item)).Forget();
        if (transaction.Context.GetAnimationSources(item) != null)
            Surface(transaction.Context).Forget();
    }

    async Task ShowAfter(Task landed)
    {
        await landed;
        await _loop.NextFrame();
        if (!IsDestroyed)
            UpdateCount();
    }

    /// <summary>Shows the counter above all windows until projectiles have landed and been counted.</summary>
    async Task Surface(TransactionContext context)
    {
        if (context.AnimationSource is { } gate)
            await gate;
        var landed = context.GetAnimationSource(item);
        // If a screen closes during the flight, the projectiles turn from its counter to this one.
        await _loop.Until(() => landed.IsCompleted || IsDestroyed || AnchorManager.GetAnchor(ID) == AnchorTarget);
        if (landed.IsCompleted || IsDestroyed)
            return;
        _arrivals++;
        OnUpdateState(instant: false);
        await landed;
        await _loop.DelayUnscaled(LingerSeconds);
        _arrivals--;
        if (!IsDestroyed)
            OnUpdateState(instant: false);
    }
}
