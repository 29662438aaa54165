using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Game.Badges;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Meta.DailyBonus;

/// <summary>
/// Shows the milestones over the seven days of the streak, and plays the progress since the player's last look.
/// </summary>
sealed class DailyBonusWindow : FeatureWindow<DailyBonusModel>
{
    const float Gap = 24;

    readonly DailyBonusProgressView _total = new() { Place = Place.Top(210) };
    readonly DailyBonusItemView[] _days =
    [
        .. Enumerable.Range(1, DailyBonusSettings.STREAK_DAYS).Select(day => new DailyBonusItemView(day) { Grow = 1 }),
    ];

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    EventFrame Frame => (EventFrame)Container;

    protected override UIContainer Build()
    {
        var frame = new EventFrame(
            GiftArt.Morning,
            "dailybonus.header",
            GiftArt.Sunrise,
            600,
            Toy.Leaf,
            hasFoot: false
        );
        frame.StageSpan = (350, 1000);
        frame.MaxStageZoom = 2.1f;
        frame.Stage.Add([
            new IdleFigure(GiftArt.Sun) { Bob = 8, Place = EventFrame.At(540, 420, 310, 310) },
            new IdleFigure(CastArt.Whole(Critter.Chick, Stance.Wave)) { Place = EventFrame.At(850, 470, 230, 250) },
        ]);
        var week = new Column
        {
            Gap = Gap,
            Align = Align.Stretch,
            Place = Place.Fill(46, 240, 46, 50),
        };
        foreach (var days in _days.Chunk(3))
        {
            var row = new Row
            {
                Gap = Gap,
                Align = Align.Stretch,
                Grow = 1,
            };
            row.Add(days);
            week.Add(row);
        }
        frame.Add([_total, week]);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        var bonus = Feature;
        foreach (var (view, reward) in _days.Zip(bonus.StreakProgression.Rewards))
            view.Initialize(bonus.StreakProgression, reward);
        _total.Initialize(bonus.TotalProgression, _tooltips);
        Frame.Header.InfoClicked = bonus.Config.Visual.Info?.IsReferenceValid() == true ? OnInfoClick : null;
        Frame.Header.Countdown.Start(() => bonus.Countdown);
        return base.ShowInitiation(ct);
    }

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await base.ShowCompletion(ct);
        if (Feature.HasUnseenProgress)
            await RefreshProgress(ct);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        _tooltips.Hide();
        return base.HideInitiation(ct);
    }

    Task RefreshProgress(CancellationToken ct)
    {
        Feature.UpdateVisualProgress();
        foreach (var view in _days)
            view.Refresh();
        return _total.Refresh(ct);
    }

    void OnInfoClick() => _windows.Show(new FeatureWindowModel(Feature, Feature.Config.Visual.Info!.ToString()));

    [EventHandler(DailyBonusEvent.UPDATED)]
    void OnUpdated()
    {
        if (IsActive)
            RefreshProgress(Model.CancellationToken).Forget();
    }
}

/// <summary>One day of the streak. A click claims it while it is available.</summary>
sealed class DailyBonusItemView : GiftCard
{
    readonly Row _rewards = new()
    {
        Gap = 10,
        Pack = Align.Center,
        Place = Place.Fill(10, 58, 10, 42),
    };
    readonly WidgetChip _claim = new()
    {
        Look = WidgetLook.Claim,
        IgnoresPointer = true,
        Place = Place.At(0.5f, 0, 220, 62, 0, -16),
    };
    DailyBonusProgressModel _track = null!;
    BonusConfig _reward = null!;

    public DailyBonusItemView(int day)
        : base(GiftArt.Morning)
    {
        IsDefault = true;
        var title = new Label
        {
            Style = new(42, true),
            MaxLines = 1,
            Place = Place.Top(52, 16),
        };
        title.Set("dailybonus.day", day);
        _claim.Text.Set("gift.claim");
        Face.Add([title, _rewards, _claim]);
        Clicked = OnClick;
    }

    public void Initialize(DailyBonusProgressModel track, BonusConfig reward)
    {
        _track = track;
        _reward = reward;
        var isWide = reward.Day == DailyBonusSettings.STREAK_DAYS;
        Fill(_rewards, reward.Reward, isWide ? 150 : Math.Min(150, 260 / reward.Reward.Count));
        Show(track.GetRewardState(reward, track.SeenProgress), animate: false);
    }

    public void Refresh() => Show(_track.GetRewardState(_reward), animate: true);

    // The days share their row equally, whatever they hold.
    protected override Vector2 MeasureContent(float width) => Vector2.Zero;

    void Show(DailyBonusRewardState state, bool animate)
    {
        SetState((GiftState)state, animate);
        _claim.Alpha = State == GiftState.Available ? 1 : 0;
    }

    void OnClick()
    {
        if (State == GiftState.Available)
            _track.TryClaimReward(_reward);
    }
}

sealed class DailyBonusInfoWindow() : FeatureInfoWindow<DailyBonusModel>(GiftArt.Morning, "dailybonus.header")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (GiftArt.Sun, "dailybonus.info.streak"),
            (Game.Art.HomeArt.Calendar, "dailybonus.info.missed"),
            (RewardChestView.SpriteOf(ChestKind.Red), "dailybonus.info.total"),
        ];
}

sealed class DailyBonusWidget : FeatureWidget<DailyBonusModel>
{
    [Inject]
    readonly BadgeDisplayManager _badges = null!;

    protected override bool HasClaim => _badges.HasNotify(Feature.ID);
    protected override LocalizationText? Caption => HasClaim ? new("gift.claim") : null;

    protected override BaseWidgetFace CreateFace() =>
        new WidgetFace(Toy.Azure, GiftArt.Emblem(GiftArt.Sun)) { EndingSeconds = 0 };
}
