using Engine.Graphics;
using Game.Adverts;
using Game.Items;

namespace Game.Meta.Collections;

/// <summary>The reward of a collection: locked, free, cooling down, or available for adverts.</summary>
sealed class MetaCollectionGeneratorView : Element
{
    public const string Locked = "Disabled",
        ActiveFree = "ActiveFree",
        Cooldown = "Cooldown",
        ActiveAd = "ActiveAd";

    [Inject]
    readonly MetaCollectionsManager _collections = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly Picture _rewardIcon = new() { Place = Place.At(0.5f, 1, 150, 150, 0, -14) },
        _padlock = new(new(IconArt.Lock)) { Place = Place.At(0.5f, 0, 84, 84, 0, 8) };
    readonly Label _amount = new()
    {
        Style = new(44, true),
        MaxLines = 1,
        Ink = new(Color.White, Lettering.RimColor.ToColor()),
        Place = Place.At(0.5f, 1, 200, 56, 0, -116),
    };
    readonly CountdownChip _timer = new() { Place = Place.At(0.5f, 0, y: 24) };
    readonly AdvertPlacementView _adButton;
    readonly StateViewContainer _states;
    MetaCollectionsGroupModel _model = null!;
    int _currentWatches;

    public MetaCollectionGeneratorView()
    {
        FixedSize = new(256, 284);
        var free = new Button("metacollection.free", TryGetFreeReward)
        {
            Place = Place.Bottom(100),
            Text = TextKind.Value,
        };
        _adButton = new(clicked: TryGetAdReward) { Place = Place.Bottom(100), Text = TextKind.Value };
        var reward = new Pressable { _rewardIcon, _amount, _padlock, _timer };
        reward.Clicked = ShowTooltip;
        Add([reward, free, _adButton]);
        _states = new()
        {
            new StateViewActivity(_padlock, Locked),
            new StateViewActivity(free, ActiveFree),
            new StateViewActivity(_timer, Cooldown),
            new StateViewActivity(_adButton, ActiveAd),
        };
    }

    public string State => _states.State;

    public void Initialize(MetaCollectionsGroupModel model)
    {
        _model = model;
        _currentWatches = model.CurrentAdsWatched;
        _adButton.Initialize(_collections.GetAdvertPlacement());
        _rewardIcon.Sprite = model.Reward?.Packs.FirstOrDefault()?.LoadItemIcon()
            ?? RewardChestView.SpriteOf(ChestKind.Wood);
        var prize = model.Reward?.Packs.FirstOrDefault();
        _amount.ShowQuantity(prize, showsTimes: prize?.Reference != GameItems.Coins);
        _timer.Timer.Reset();
        if (!model.IsGeneratorUnblock)
            _states.State = Locked;
        else if (!model.FreeRewardClaimed)
            _states.State = ActiveFree;
        else if (model.CooldownEndTimestamp > 0)
            StartCooldown(model.CooldownEndTimestamp);
        else
            ShowAdverts();
    }

    void TryGetFreeReward() => _collections.TryGetReward(_model.CollectionId, free: true).Forget();

    /// <summary>Every advert but the last is only counted.</summary>
    void TryGetAdReward()
    {
        if (_model.NeedAdsToActivate - _currentWatches > 1)
            _collections.WatchAd(_model.CollectionId).Forget();
        else
            _collections.TryGetReward(_model.CollectionId, free: false).Forget();
    }

    void StartCooldown(long seconds)
    {
        _states.State = Cooldown;
        _timer.Timer.OnComplete(OnTimerCompleted).Countdown(seconds, CountdownChip.Format);
    }

    void OnTimerCompleted()
    {
        _collections.GeneratorIsReady(_model.CollectionId);
        ShowAdverts();
    }

    void ShowAdverts()
    {
        _states.State = ActiveAd;
        if (_model.NeedAdsToActivate > 1)
            _adButton.SetLiteral("{0}/{1}", _currentWatches, _model.NeedAdsToActivate);
        else
            _adButton.Set("metacollection.watch");
    }

    void ShowTooltip()
    {
        var tooltip = State switch
        {
            Cooldown => TooltipModel.CreateTextTooltip(
                _rewardIcon.Object,
                "metacollection.reward.cooldown",
                TooltipPosition.Above
            ),
            Locked => TooltipModel
                .CreateTextTooltip(
                    new TooltipParameters(_rewardIcon, TooltipPosition.Auto) { MaxHeight = 900 },
                    "metacollection.reward.locked"
                )
                .AddContent(new RewardTooltipContentInjection(_model.Reward ?? new(), showCount: false)),
            _ => null,
        };
        if (tooltip != null)
            _tooltips.Show(tooltip.SetLayer(UILayer.Overlay));
    }

    [EventHandler(MetaCollectionsEvent.COLLECTION_REWARD_COLLECTED)]
    void RefreshState(string collectionId)
    {
        if (collectionId != _model.CollectionId)
            return;
        _currentWatches = 0;
        StartCooldown(_model.CooldownDuration);
    }

    [EventHandler(MetaCollectionsEvent.COLLECTION_ADS_WATCHED)]
    void RefreshAdsState(string collectionId)
    {
        if (collectionId != _model.CollectionId)
            return;
        _currentWatches++;
        ShowAdverts();
    }
}
