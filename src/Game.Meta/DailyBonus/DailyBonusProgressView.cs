using System.Numerics;
using Engine.Graphics;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Meta.DailyBonus;

/// <summary>The total track: a bar with the number of days at its start, and evenly spaced chests.</summary>
sealed class DailyBonusProgressView : Element
{
    const float FillSeconds = 0.4f;

    readonly DeckBar _bar = new() { Place = Place.At(0, 0.5f, 830, 48, 130, -6) };
    readonly Element _chests = new() { Place = Place.At(0, 0.5f, 830, 150, 130, 10) };
    readonly Label _count = new()
    {
        Style = new(58, true),
        MaxLines = 1,
        Place = Place.Fill(8, 0, 8, 10),
    };
    DailyBonusProgressModel _track = null!;
    int _currentValue;

    public DailyBonusProgressView()
    {
        var counter = new Slice(EventArt.Slab(Toy.Flame), Toy.Flame.Ink)
        {
            Place = Place.At(0, 0.5f, 120, 120, 46, -4),
        };
        counter.Add(_count);
        Add([_bar, counter, _chests]);
    }

    IEnumerable<DailyBonusThresholdView> Thresholds => _chests.Elements.Cast<DailyBonusThresholdView>();

    public void Initialize(DailyBonusProgressModel track, TooltipController tooltips)
    {
        _track = track;
        foreach (var view in Thresholds.ToList())
            view.Object.Destroy();
        var count = track.Rewards.Count;
        foreach (var (index, milestone) in track.Rewards.Index())
        {
            var kind = (ChestKind)Math.Max(0, (int)ChestKind.Red - (count - 1 - index));
            var anchor = new Vector2((index + 1f) / count, 0.5f);
            var view = new DailyBonusThresholdView(track, milestone, kind, tooltips)
            {
                Place = new(anchor, anchor, new(0.5f), default, new(150)),
            };
            view.Show(track.GetRewardState(milestone, track.SeenProgress), animate: false);
            _chests.Add(view);
        }
        Show(track.SeenProgress);
    }

    public async Task Refresh(CancellationToken ct)
    {
        if (_track.Progress < _currentValue)
        {
            Show(0);
            UpdateThresholds();
        }
        if (_track.Progress != _currentValue)
        {
            await _bar.UpdateValue(ValueOf(_track.Progress), FillSeconds, ct: ct);
            Show(_track.Progress);
            GiftCard.Bounce(_count, 0.5f);
        }
        UpdateThresholds();
    }

    void Show(int progress)
    {
        _currentValue = progress;
        _bar.Value = ValueOf(progress);
        _count.SetLiteral("{0}", progress);
    }

    float ValueOf(int progress)
    {
        var previous = 0;
        foreach (var (index, milestone) in _track.Rewards.Index())
        {
            if (milestone.Day >= progress)
                return (index + (float)(progress - previous) / (milestone.Day - previous)) / _track.Rewards.Count;
            previous = milestone.Day;
        }
        return 1;
    }

    void UpdateThresholds()
    {
        foreach (var (view, milestone) in Thresholds.Zip(_track.Rewards))
            view.Show(_track.GetRewardState(milestone), animate: true);
    }
}

/// <summary>
/// The chest of a milestone. A click lists its reward while it is locked, and claims it when it is available.
/// </summary>
sealed class DailyBonusThresholdView : Pressable
{
    static readonly Sprite Tick = EventArt.Tick;

    readonly ChestKind _kind;
    readonly IdleFigure _chest = new() { Place = Place.Fill() };
    readonly Picture _tick = new(Tick) { Place = Place.At(1, 1, 56, 56, 0, -10) };
    readonly WidgetChip _chip = new() { IgnoresPointer = true, Place = Place.At(0.5f, 0, 170, 54, 0, -44) };
    readonly int _day;

    public DailyBonusThresholdView(
        DailyBonusProgressModel track,
        BonusConfig milestone,
        ChestKind kind,
        TooltipController tooltips
    )
    {
        _kind = kind;
        _day = milestone.Day;
        Add([_chest, _tick, _chip]);
        Clicked = () =>
        {
            if (State == DailyBonusRewardState.Available)
                track.TryClaimReward(milestone);
            else if (State == DailyBonusRewardState.Locked)
                tooltips.Show(
                    new TooltipModel(TooltipModel.BuildParameters(Object, TooltipPosition.Above)).AddContent(
                        new RewardTooltipContentInjection(milestone.Reward)
                    )
                );
        };
    }

    public DailyBonusRewardState State { get; private set; }

    public void Show(DailyBonusRewardState state, bool animate)
    {
        if (animate && state != State && state != DailyBonusRewardState.Locked)
            GiftCard.Bounce(_chest, 0.5f);
        State = state;
        _chest.Sprite = RewardChestView.SpriteOf(_kind, open: state == DailyBonusRewardState.Claimed);
        _tick.Alpha = state == DailyBonusRewardState.Claimed ? 1 : 0;
        _chip.Look = state == DailyBonusRewardState.Available ? WidgetLook.Claim : WidgetLook.Running;
        if (state == DailyBonusRewardState.Available)
            _chip.Text.Set("gift.claim");
        else
            _chip.Text.Set("dailybonus.day", _day);
    }
}
