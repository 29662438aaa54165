using System.Numerics;
using Engine.Graphics;

namespace Game.Meta.Quests;

/// <summary>A gift on a bar of points. Clicking it lists its reward.</summary>
sealed class QuestThresholdView : Pressable
{
    const float Width = 124,
        OpenSeconds = 0.45f;

    static readonly Sprite Tick = EventArt.Tick;

    readonly ThresholdData _threshold;
    readonly ChestKind _kind;
    readonly Picture _chest = new() { Place = Place.Fill() with { Pivot = new(0.5f, 0.1f) } },
        _tick = new(Tick) { Place = Place.At(1, 0, 52, 52, 10, 4) };

    readonly Row _rewards = new()
    {
        Gap = 0,
        IgnoresPointer = true,
        Place = Place.At(0, 0.5f, y: 6) with { Pivot = new(1, 0) },
    };

    [Inject]
    readonly TooltipController _tooltips = null!;

    /// <param name="listsReward">Whether the packs are also shown beside the gift.</param>
    public QuestThresholdView(ThresholdData threshold, ChestKind kind, bool listsReward)
    {
        _threshold = threshold;
        _kind = kind;
        FixedSize = new(Width, Width);
        var value = new Label
        {
            Style = new(32, true),
            MaxLines = 1,
            Place = Place.At(0.5f, 0, Width, 44, 0, -36),
        };
        value.SetLiteral("{0}", threshold.Value);
        Add([_chest, _tick, value, _rewards]);
        foreach (var pack in listsReward ? threshold.Reward : [])
        {
            var view = new PackDisplay(52, 30, isPrice: true);
            view.Show(pack);
            _rewards.Add(view);
        }
        _rewards.Object.Position = new(-4, 22, 0);
    }

    public void SetOpened(bool isOpened)
    {
        _chest.Sprite = RewardChestView.SpriteOf(_kind, isOpened);
        _tick.Object.IsActiveSelf = isOpened;
        _rewards.Object.IsActiveSelf = !isOpened;
    }

    /// <summary>Bursts the gift open.</summary>
    public Task Open(CancellationToken ct)
    {
        SetOpened(true);
        return Object.Scene!.Loop.Play(
            OpenSeconds,
            t => _chest.Object.Scale = new(new Vector2(1.5f - 0.5f * t), 1),
            Ease.OutElastic,
            ct
        );
    }

    protected override void Click() =>
        _tooltips.Show(
            new TooltipModel(TooltipModel.BuildParameters(Object, TooltipPosition.Above)).AddContent(
                new RewardTooltipContentInjection(_threshold.Reward)
            )
        );
}
