using Engine.Graphics;
using Game.Adverts;
using Game.Art;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Meta.RewardBox;

enum RewardBoxResult
{
    /// <summary>The box was closed unfinished.</summary>
    None = 0,
    WatchAd = 1,
}

sealed class RewardBoxScreenModel(string gameId, IReadOnlyList<IPack> packs, string template) : WindowModel(template)
{
    public string GameId => gameId;
    public IReadOnlyList<IPack> Packs => packs;
    public RewardBoxResult Result { get; set; }
}

/// <summary>Shows the packs of a box over the button that plays an advert for the current one.</summary>
abstract class BaseRewardBoxScreen : Window<RewardBoxScreenModel>
{
    [Inject]
    readonly RewardBoxTracker _tracker = null!;

    [Inject]
    readonly IAdvertManager _adverts = null!;

    bool _isWatching;

    public ListView RewardsListView { get; } =
        new(nameof(RewardBoxPackItemView), new Row { Gap = 22, Pack = Align.Center });
    public AdvertPlacementView AdsButton { get; private set; } = null!;

    [Inject]
    protected RewardBoxManager Manager { get; private set; } = null!;
    protected Label Description { get; } = new();

    /// <summary>The slot that analytics report for a watch, or 0 for none.</summary>
    protected abstract int RewardNumber { get; }

    protected HeroFrame CreateFrame(params Element[] more)
    {
        AdsButton = new("gift.claim", () => RewardForAd().Forget()) { FixedSize = new(560, 146), IsDefault = true };
        var frame = new HeroFrame(
            GiftArt.Surprise,
            "rewardbox.header",
            GiftArt.Hero(GiftArt.Parcel(Theme.Stop)),
            CastArt.Whole(Critter.Robot, Stance.Cheer)
        )
        {
            Description,
            RewardsListView,
        };
        frame.Add([.. more, new Label("rewardbox.ends"), new Wrap { AdsButton }]);
        return frame;
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        await base.ShowInitiation(ct);
        await RewardsListView.Spawn(Model.Packs, ct);
        UpdateSlots(animate: false);
        AdsButton.Initialize(_adverts.FindPlacement(RewardBoxManager.AD_PLACEMENT));
        AdsButton.Display();
    }

    protected override void ClosedByUser()
    {
        if (!_isWatching)
            Close();
    }

    protected virtual void UpdateSlots(bool animate)
    {
        foreach (var (index, slot) in RewardsListView.ActiveInstances<RewardBoxPackItemView>().Index())
            slot.SetState(GetSlotState(index, Manager.SelectedPackIndex), animate);
    }

    /// <summary>Shows that a pack was granted, before the window goes on or closes.</summary>
    protected virtual Task PlayClaim() => Task.CompletedTask;

    static GiftState GetSlotState(int index, int selectedIndex) =>
        selectedIndex < 0 || index < selectedIndex ? GiftState.Claimed
        : index == selectedIndex ? GiftState.Available
        : GiftState.Locked;

    async Task RewardForAd()
    {
        if (_isWatching || Manager.SelectedPack is not { } pack)
            return;
        var (model, index) = (Model, Manager.SelectedPackIndex);
        _tracker.Track(RewardBoxTracker.WATCH_AD, model.GameId, RewardNumber, pack);
        if (!await Watch())
            return;
        if (Manager.TrySelectNextPack(out _))
        {
            AdsButton.Refresh();
            AdsButton.Display();
        }
        else
            model.Result = RewardBoxResult.WatchAd;
        using var blocked = Loop.Input.Block(this);
        Manager.ApplySelectedRewardForAd(index, pack);
        if (model.HideInitiation.IsDone)
            return;
        UpdateSlots(animate: true);
        await PlayClaim();
        if (model is { Result: RewardBoxResult.WatchAd, HideInitiation.IsDone: false })
            Close();
    }

    async Task<bool> Watch()
    {
        _isWatching = true;
        try
        {
            return await AdsButton.Watch() == AdvertResult.Success;
        }
        finally
        {
            _isWatching = false;
        }
    }
}

/// <summary>The window of a box with one pack.</summary>
sealed class RewardBoxScreen : BaseRewardBoxScreen
{
    protected override int RewardNumber => 0;

    protected override UIContainer Build()
    {
        Description.Set("rewardbox.single");
        return CreateFrame();
    }
}

/// <summary>The window of a box whose packs are taken one after another.</summary>
sealed class RewardBoxChainScreen : BaseRewardBoxScreen
{
    const float ProgressMinValue = 0.04f,
        ClaimSeconds = 0.8f;

    readonly ProgressBar _progress = new() { FixedSize = new(600, 48) };

    protected override int RewardNumber => Manager.SelectedPackIndex + 1;

    /// <summary>Closes the window and counts the box as finished.</summary>
    public void CloseForWin()
    {
        Model.Result = RewardBoxResult.WatchAd;
        Close();
    }

    protected override UIContainer Build()
    {
        var frame = CreateFrame(new Wrap { _progress });
        frame.Headroom = 140;
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        Manager.ChainScreen = this;
        Description.Set("rewardbox.chain", Model.Packs.Count);
        return base.ShowInitiation(ct);
    }

    protected override void OnEnded()
    {
        if (Manager.ChainScreen == this)
            Manager.ChainScreen = null;
    }

    protected override void UpdateSlots(bool animate)
    {
        base.UpdateSlots(animate);
        var taken = Manager.SelectedPackIndex < 0 ? Model.Packs.Count : Manager.SelectedPackIndex;
        var progress = (float)taken / Math.Max(1, Model.Packs.Count - 1);
        _progress
            .UpdateValue(Math.Clamp(progress, ProgressMinValue, 1), instantly: !animate, ct: Object.DestroyToken)
            .Forget();
    }

    protected override Task PlayClaim() => Loop.DelayUnscaled(ClaimSeconds, Model.CancellationToken);
}

/// <summary>One slot of a box.</summary>
sealed class RewardBoxPackItemView() : PackView(new(170, 52) { ShowsHeaps = true, Place = Place.Center(y: 6) })
{
    readonly GiftCard _card = new(GiftArt.Surprise) { FixedSize = new(256, 280) };
    readonly Picture _lock = new(IconArt.Lock) { Place = Place.At(1, 1, 76, 76, 8, 10) };

    public GiftState? State => _card.State;

    public void SetState(GiftState state, bool animate)
    {
        _card.SetState(state, animate);
        _lock.Alpha = state == GiftState.Locked ? 1 : 0;
    }

    protected override Element Build()
    {
        _card.Face.Add(Display);
        _card.Add(_lock);
        return _card;
    }
}

/// <summary>Opens a box again that was closed unfinished.</summary>
sealed class RewardBoxWidget : UIModule<IUIModuleInjection>
{
    readonly WidgetFace _face = new(GiftArt.Surprise.Tone, GiftArt.Emblem(GiftArt.Parcel(Theme.Stop)))
    {
        Look = WidgetLook.Claim,
    };

    [Inject]
    readonly RewardBoxManager _manager = null!;

    protected override Element Build()
    {
        _face.Object.Add(new HoverTooltip(() => "rewardbox.ends"));
        return new Element { _face };
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        _face.Clicked = () => _manager.OpenRewardScreen().Forget();
        _face.SetCaption("gift.claim");
        UpdateView();
        return Task.CompletedTask;
    }

    [EventHandler(RewardBoxEventSignal.UPDATE), EventHandler(RewardBoxEventSignal.REVEAL)]
    void UpdateView() => _face.Object.IsActiveSelf = _manager.IsActiveWidget;

    [EventHandler(RewardBoxEventSignal.APPEAR)]
    void Appear()
    {
        UpdateView();
        GiftCard.Bounce(_face, -1);
    }
}
