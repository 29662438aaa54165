using Engine.Graphics;
using Game.Items;

namespace Game.Vip;

/// <summary>The lives counter. For a VIP it wears the tier's medal, counts the status down, and explains it on a click.</summary>
public sealed class VipRechargeableWidget() : RechargeableWidget(GameItems.Lives)
{
    public const string VIP_BASIC = "vip_basic",
        VIP_PREMIUM = "vip_premium";

    [Inject]
    readonly IVipManager _vip = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;
    Action? _restore;

    protected override string UnlimitedState =>
        _vip.IsPremium ? VIP_PREMIUM
        : IsVip ? VIP_BASIC
        : UNLIMITED;

    bool IsVip => _vip.IsActive;

    /// <summary>Sets what a click does while the player is no VIP.</summary>
    public void SetRestoreAction(Action restore) => _restore = restore;

    public override bool CheckPack(IPack pack) =>
        pack.Reference == _vip.VipBasic || pack.Reference == _vip.VipPremium || base.CheckPack(pack);

    protected override Element Build()
    {
        var medal = new Picture { Place = Place.At(0, 1, 60, 60, -14, 14) };
        Frame.Icon.Add(medal);
        StateContainer.Add(
            new StateViewImage(medal)
            {
                [VIP_BASIC] = VipItems.Basic.Sprite,
                [VIP_PREMIUM] = VipItems.Premium.Sprite,
                Default = null,
            }
        );
        Clicked = MoreClicked = OnClick;
        return base.Build();
    }

    protected override long UnlimitedSeconds() => IsVip ? _vip.VipPeriod : base.UnlimitedSeconds();

    /// <summary>The premium tier can end while the basic one, and so the countdown, goes on.</summary>
    protected override void OnUnlimitedTick()
    {
        if (StateContainer.State == VIP_PREMIUM && IsVip)
            StateContainer.State = UnlimitedState;
    }

    void OnClick()
    {
        if (!IsVip)
            _restore?.Invoke();
        else if (!_locker.Check())
            _tooltips.Show(
                new TooltipModel(new(Frame.Object, TooltipPosition.Below)).AddContent(
                    new TooltipContentVipStatusInjection()
                )
            );
    }

    [EventHandler(VipStatusEvent.UPDATED)]
    void OnStatusChanged() => OnUpdateCount(Count);
}

public sealed class TooltipContentVipStatusInjection(
    string? key = null,
    string instanceID = "vip",
    int order = int.MaxValue
) : UIModuleInjection(key ?? nameof(TooltipContentVipStatus), Tooltip.Root, instanceID, order);

/// <summary>Lists what the status brings, each with the time it has left.</summary>
public sealed class TooltipContentVipStatus : UIModule<TooltipContentVipStatusInjection>
{
    [Inject]
    readonly IVipManager _vip = null!;

    [Inject]
    readonly ItemManager _items = null!;

    [Inject]
    readonly VipItemConfig _config = null!;

    readonly Perk _status = new(),
        _lives = new(),
        _boosters = new(),
        _noAds = new();

    protected override Element Build() => new Column { _status, _lives, _boosters, _noAds };

    protected override Task OnInitialize(CancellationToken ct)
    {
        _status.Show(
            _vip.IsPremium ? _vip.VipPremium : _vip.VipBasic,
            _vip.IsPremium ? "vip.premium.name" : "vip.basic.name",
            () => _vip.VipPeriod
        );
        _lives.Show(GameItems.Lives, "vip.status.lives", () => SecondsOf(GameItems.Lives));
        _boosters.Show(GameItems.Wand, "vip.status.boosters", () => _items.UnlimitedSecondsOf(_vip.VipPremium));
        _boosters.Object.IsActiveSelf = _vip.IsPremium;

        var isForever = _items.Has(new PermanentPack(_config.NoAds, PermanentStatus.Acquired));
        _noAds.Object.IsActiveSelf = isForever || _items.Has(new UnlimitedPack(_config.NoAds, 1));
        if (_noAds.Object.IsActiveSelf)
            _noAds.Show(_config.NoAds, "vip.status.no_ads", isForever ? null : () => SecondsOf(_config.NoAds));
        return Task.CompletedTask;
    }

    long SecondsOf(ItemReference item) => Math.Max(_vip.VipPeriod, _items.UnlimitedSecondsOf(item));

    sealed class Perk : Row
    {
        readonly Picture _icon = new() { FixedSize = new(76) };
        readonly Label _name = new()
        {
            Style = new(36, true),
            Side = Side.Start,
            FixedSize = new(420, 84),
        };
        readonly CountdownChip _time = new(32);

        public Perk()
        {
            Gap = 16;
            Add([_icon, _name, _time]);
        }

        /// <param name="seconds"><c>null</c> for a perk that never ends.</param>
        public void Show(ItemReference item, string name, Func<long>? seconds)
        {
            _icon.Sprite = item.TryLoad()?.Sprite;
            _name.Set(name);
            _time.Object.IsActiveSelf = seconds != null;
            if (seconds != null)
                _time.Timer.Countdown(seconds, CountdownChip.Format);
        }
    }
}
