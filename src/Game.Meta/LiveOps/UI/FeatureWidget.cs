using Engine.Graphics;
using Game.Badges;
using Game.Widgets;

namespace Game.Meta.LiveOps;

/// <summary>
/// A feature's widget or banner, with its countdown, badge, optional fill and prize, and locked state. It is an anchor
/// under the feature's ID.
/// </summary>
public abstract class FeatureWidget<TModel> : WidgetModule<FeatureWidgetModel>
    where TModel : CampaignFeatureModel
{
    const float RefreshSeconds = 1;

    [Inject]
    readonly BadgeDisplayManager _badges = null!;

    [Inject]
    readonly IProgressionManager _progression = null!;

    [Inject]
    readonly DependencyContainer _container = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    readonly Anchor _anchor;
    WidgetRewardGiftView? _gift;
    ProgressBar? _bar;
    bool _isCounting;
    float _sinceRefresh;

    protected FeatureWidget() => _anchor = Object.Add(new Anchor(""));

    [Inject]
    protected TooltipController Tooltips { get; private set; } = null!;

    /// <summary>The feature, or <c>null</c> while the widget is not in use.</summary>
    protected TModel Feature { get; private set; } = null!;
    protected BaseWidgetFace Face { get; private set; } = null!;

    /// <summary>A text that replaces the countdown.</summary>
    protected virtual LocalizationText? Caption => Feature.IsDue ? new("event.finished") : null;

    /// <summary>The seconds on the chip, or -1 for none.</summary>
    protected virtual long Countdown => Feature.Countdown;

    /// <summary>Whether a reward waits, which makes the widget hop.</summary>
    protected virtual bool HasClaim => false;

    protected virtual TooltipPosition TooltipSide =>
        Injection.RootID switch
        {
            HomeRoots.Left or HomeRoots.PlayLeft => IsMirrored ? TooltipPosition.Left : TooltipPosition.Right,
            HomeRoots.Right or HomeRoots.PlayRight => IsMirrored ? TooltipPosition.Right : TooltipPosition.Left,
            _ => TooltipPosition.AutoVertical,
        };

    /// <summary>The level that the caption names while the feature is locked.</summary>
    protected virtual int UnlockLevel => _progression.GlobalLevelID + Feature.LevelsLeft + 1;

    bool IsMirrored => Object.FindInParents<Canvas>() is { IsRightToLeft: true };

    /// <summary>Creates a <see cref="WidgetFace"/>, or a <see cref="BannerFace"/> for the events tab.</summary>
    protected abstract BaseWidgetFace CreateFace();

    protected sealed override Element Build()
    {
        Face = CreateFace();
        Face.Clicked = () =>
        {
            if (!_locker.Check())
                OnClick();
        };
        return Face;
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        Feature = (TModel)Injection.Feature;
        _anchor.SetId(Feature.ID);
        _isCounting = false;
        Refresh();
        return Task.CompletedTask;
    }

    protected override void OnDestroyed() => Feature = null!;

    /// <summary>Shows the feature's state. Called once a second and whenever a badge changes.</summary>
    protected virtual void Refresh()
    {
        var levelsLeft = Feature.LevelsLeft;
        Face.Look =
            levelsLeft > 0 ? WidgetLook.Locked
            : HasClaim ? WidgetLook.Claim
            : WidgetLook.Running;
        Face.SetBadge(levelsLeft <= 0 && _badges.HasNotify(Feature.ID));
        ShowCaption(levelsLeft > 0 ? new("event.locked.level", UnlockLevel) : Caption);
    }

    protected virtual void OnClick()
    {
        if (Feature.LevelsLeft > 0)
            Tooltips.Show(TooltipModel.CreateTextTooltip(Face.Object, LockedText(Feature.LevelsLeft), TooltipSide));
        else
            Feature.Click();
    }

    protected virtual LocalizationText LockedText(int levelsLeft) =>
        new(levelsLeft == 1 ? "event.locked.one" : "event.locked.many", levelsLeft);

    /// <summary>Shows a bar, with a text on a banner; <c>null</c> hides it.</summary>
    protected void SetFill(float? fill, LocalizationText text = default)
    {
        if (Face is BannerFace banner)
        {
            banner.SetProgress(fill, text);
            return;
        }
        if (_bar == null)
            Face.Add(_bar = new() { IgnoresPointer = true, Place = Place.At(0.5f, 0, 140, 28, 0, 50) });
        _bar.Object.IsActiveSelf = fill != null;
        _bar.Value = fill ?? 0;
    }

    /// <summary>Shows a gift at the end of a banner's bar, which lists the reward when it is clicked.</summary>
    protected void SetPrize(Reward? reward, bool isCollected = false, Sprite? picture = null)
    {
        if (_gift == null)
        {
            Face.Add(_gift = new(picture, 104) { Place = Place.At(0, 0, x: 424, y: 22) });
            _container.InjectTree(_gift.Object);
        }
        _gift.Object.IsActiveSelf = reward != null;
        _gift.Initialize(reward, isCollected);
    }

    protected override void Update(float dt)
    {
        _sinceRefresh += dt;
        if (_sinceRefresh >= RefreshSeconds)
            RefreshIfShown();
    }

    void ShowCaption(LocalizationText? caption)
    {
        if (caption == null && Countdown >= 0)
        {
            if (!_isCounting)
                Face.SetCountdown(() => Feature == null ? 0 : Countdown, CountdownChip.Format);
            _isCounting = true;
            return;
        }
        _isCounting = false;
        Face.SetCaption(caption ?? default);
    }

    [EventHandler(BadgesEventSignal.UPDATE)]
    void RefreshIfShown()
    {
        _sinceRefresh = 0;
        if (Feature is { IsDisposed: false })
            Refresh();
    }
}
