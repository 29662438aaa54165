using Engine.Graphics;

namespace Core.Rewards;

/// <summary>
/// A gift that lists its reward in a tooltip when it is clicked, and is ticked off once it is collected.
/// </summary>
public sealed class WidgetRewardGiftView : Pressable
{
    static readonly Sprite Gift = IconArt.Gift,
        Tick = EventArt.Tick;

    [Inject]
    readonly TooltipController _tooltips = null!;

    Reward? _reward;
    bool _completed;

    /// <param name="sprite">The picture, such as a chest; by default a gift box.</param>
    public WidgetRewardGiftView(Sprite? sprite = null, float width = 110)
    {
        var gift = new Picture(sprite ?? Gift, width);
        var tick = new Picture(Tick, width * 0.55f) { Place = Place.At(1, 0) };
        Add([gift, tick]);
        CompletedState =
        [
            new StateViewActivity(tick, bool.TrueString),
            new StateView<float>(alpha => gift.Alpha = alpha) { [bool.TrueString] = 0.5f, Default = 1 },
        ];
        Clicked = OnClick;
        SetCompleted(false);
    }

    /// <summary>Receives the states "True" and "False".</summary>
    public StateViewContainer CompletedState { get; }

    public TooltipPosition TooltipPosition { get; init; } = TooltipPosition.Below;

    /// <summary>An element within which the tooltip stays.</summary>
    public Element? BoundaryRect { get; set; }

    public void Initialize(Reward? reward, bool completed)
    {
        _reward = reward;
        SetCompleted(completed);
    }

    public void SetCompleted(bool completed)
    {
        _completed = completed;
        CompletedState.State = completed.ToString();
    }

    public void OnClick()
    {
        if (_reward == null || _completed)
            return;
        var parameters = new TooltipParameters(this, TooltipPosition) { BoundaryRect = BoundaryRect };
        _tooltips.Show(new TooltipModel(parameters).AddContent(new RewardTooltipContentInjection(_reward)));
    }
}
