using Engine.Graphics;
using Timer = Core.UI.Timer;

namespace Core.Items;

/// <summary>
/// The counter of a rechargeable item. It shows the time to the next unit below the number, and the time left of
/// unlimited use instead of it.
/// </summary>
public class RechargeableWidget(ItemReference item) : ItemWidget(item)
{
    public const string CONSUMABLE = "consumable",
        UNLIMITED = "unlimited";

    [Inject]
    protected readonly RechargeManager RechargeManager = null!;

    readonly Timer _unlimitedTimer = new() { Style = new(38, true), MaxLines = 1 };
    readonly CountdownChip _recharge = new(34)
    {
        Place = new(new(0.5f, 0), new(0.5f, 0), new(0.5f, 1), new(22, 10), default),
    };

    /// <summary>Receives the states <see cref="CONSUMABLE"/> and <see cref="UNLIMITED"/>.</summary>
    public StateViewContainer StateContainer { get; } = new();

    protected Rechargeable? Rechargeable => RechargeManager.Get(Item);

    /// <summary>The state to show during unlimited use.</summary>
    protected virtual string UnlimitedState => UNLIMITED;

    protected override bool OffersMore => UnlimitedSeconds() == 0 && Rechargeable is { Missing: > 0 };

    protected override Element Build()
    {
        Frame.Add([_unlimitedTimer, _recharge]);
        _unlimitedTimer.Place = CounterFrame.ContentPlace(hasMore: false);
        StateContainer.Add(
            new StateView<bool>(isOn => _unlimitedTimer.Object.IsActiveSelf = isOn)
            {
                [CONSUMABLE] = false,
                Default = true,
            }
        );
        StateContainer.Add(new StateViewActivity(Amount, CONSUMABLE));
        _unlimitedTimer.OnComplete(Refresh).OnUpdate(OnUnlimitedTick);
        _recharge.Timer.OnComplete(Refresh);
        return base.Build();
    }

    protected override void OnUpdateCount(int count) => Refresh();

    /// <summary>Called for each second of unlimited use.</summary>
    protected virtual void OnUnlimitedTick() { }

    /// <summary>The player may have set the clock back, so that unlimited use that had ended goes on.</summary>
    [EventHandler(ApplicationEventSignal.FOCUS)]
    void OnFocus() => OnUpdateCount(Count);

    void Refresh()
    {
        var isUnlimited = UnlimitedSeconds() > 0;
        var isRecharging = !isUnlimited && RechargeSeconds() > 0;
        if (isUnlimited)
            _unlimitedTimer.Countdown(UnlimitedSeconds, CountdownChip.Format);
        if (isRecharging)
            _recharge.Timer.Countdown(RechargeSeconds, CountdownChip.Format);
        _recharge.Object.IsActiveSelf = isRecharging;
        StateContainer.State = isUnlimited ? UnlimitedState : CONSUMABLE;
        Frame.Icon.ShowPack(
            isUnlimited ? new UnlimitedPack(Item) : new ConsumablePack(Item),
            PackDisplay.DefaultSpriteID
        );
        UpdateMoreButton();
    }

    protected virtual long UnlimitedSeconds() =>
        ItemManager.IsRegistered(Item) ? ItemManager.UnlimitedSecondsOf(Item) : 0;

    long RechargeSeconds() => Rechargeable?.GetRechargeTime(full: false) ?? -1;
}
