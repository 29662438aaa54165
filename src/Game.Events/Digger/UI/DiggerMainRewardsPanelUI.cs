using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.Digger;

enum DiggerStageState
{
    Completed,
    Active,
    Locked,
}

/// <summary>The stages of the loop with their boxes. The current one is wider and shows its bonuses.</summary>
sealed class DiggerMainRewardsPanelUI : Element
{
    const float StageWidth = 146,
        ActiveWidth = 420,
        MaxWidth = 1010;

    [Inject]
    readonly DependencyContainer _container = null!;

    DiggerMainStageUI _current = null!;

    public DiggerMainStageUI GetCurrentStage() => _current;

    public void Initialize(DiggerModel digger)
    {
        Object.DestroyChildren();
        var stages = digger.CurrentLoopConfig;
        var current = digger.Record.StageIndex;
        var others = stages.Count - 1;
        var step = Math.Min(StageWidth, (MaxWidth - ActiveWidth) / Math.Max(1, others));
        var left = -(ActiveWidth + others * step) / 2;
        if (others > 0)
        {
            // Both ends of the track are hidden behind the first and the last stage.
            var length = -2 * left - step;
            var filled = current * step + (ActiveWidth - step) / 2;
            Add(new DeckBar(Toy.Brass) { Place = Place.Center(length, 26), Value = filled / length });
        }
        foreach (var (index, stage) in stages.Index())
        {
            var state = (DiggerStageState)(Math.Sign(index - current) + 1);
            var width = index == current ? ActiveWidth : step;
            var view = new DiggerMainStageUI(state, stage.Reward, StageStrip.ChestOf(index, stages.Count), index)
            {
                Place = Place.Center(width, 130, left + width / 2),
            };
            left += width;
            Add(view);
            _container.InjectTree(view.Object);
            if (index == current)
                _current = view;
        }
    }
}

/// <summary>One stage's box. The active stage also shows its number, its bonus bar and the next multiplier.</summary>
sealed class DiggerMainStageUI : Element
{
    static readonly Sprite Full = DiggerArt.Star(isLit: true),
        Empty = DiggerArt.Star(isLit: false);

    readonly DiggerMultiplierView _next = new(48) { Place = Place.At(0, 0, 90, 70, 192, 12) };

    public DiggerMainStageUI(DiggerStageState state, Reward reward, ChestKind chest, int index)
    {
        var box = new WidgetRewardGiftView(RewardChestView.SpriteOf(chest), state == DiggerStageState.Active ? 124 : 96)
        {
            TooltipPosition = TooltipPosition.Auto,
            Place = state == DiggerStageState.Active ? Place.At(1, 0.5f, x: -16, y: 4) : Place.Center(),
        };
        box.Initialize(reward, completed: false);
        if (state == DiggerStageState.Active)
        {
            var title = new Label
            {
                Style = new(32, true),
                MaxLines = 1,
                Place = Place.At(0, 1, 256, 44, 24, -8),
            };
            title.Set("digger.stage", index + 1);
            var ink = new Ink(EventLook.Digger.Deck.ToColor());
            Add(new Slice(EventArt.Slab(Toy.Cream), ink) { title, Bar, _next });
        }
        if (state == DiggerStageState.Completed)
            box.Add(new Picture(EventArt.Tick, 56) { Place = Place.At(1, 0, x: 8, y: -8) });
        Add(box);
    }

    /// <summary>The slots of the bonuses, and where a found one flies.</summary>
    public Element Bar { get; } = new() { Place = Place.At(0, 0, 170, 60, 22, 18) };

    /// <summary>Shows the way to the next multiplier, or a full bar at the highest.</summary>
    public void SetBonus(DiggerBalance balance, int multiplier, int count)
    {
        var isTop = multiplier >= balance.MaxMultiplier;
        var needed = balance.BonusesForMultiplier[Math.Min(multiplier, balance.MaxMultiplier - 1) - 1];
        _next.Value = isTop ? multiplier : multiplier + 1;
        Bar.Object.DestroyChildren();
        var side = Math.Min(58, 170f / needed);
        for (var i = 0; i < needed; i++)
        {
            var place = Place.Center(side, side, (i - (needed - 1) / 2f) * side);
            Bar.Add(new Picture(isTop || i < count ? Full : Empty) { Place = place });
        }
    }
}

/// <summary>The current stage's box with its multiplier. A click lists the prize.</summary>
sealed class DiggerCurrentBoxView : Pressable
{
    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly Picture _box = new() { Place = Place.At(0, 0.5f, 150, 136) };
    readonly DiggerMultiplierView _multiplier = new(60) { Place = Place.At(1, 0, 110, 80) };
    Reward _reward = new();

    public DiggerCurrentBoxView()
    {
        FixedSize = new(220, 150);
        Add([_box, _multiplier]);
    }

    public int Multiplier
    {
        get => _multiplier.Value;
        set
        {
            _multiplier.Value = value;
            _multiplier.Object.IsActiveSelf = value > 1;
        }
    }

    public void Initialize(DiggerModel digger)
    {
        _box.Sprite = RewardChestView.SpriteOf(
            StageStrip.ChestOf(digger.Record.StageIndex, digger.CurrentLoopConfig.Count)
        );
        _reward = digger.CurrentStageConfig.Reward;
        Multiplier = digger.Record.Multiplier;
    }

    protected override void Click() =>
        _tooltips.Show(
            new TooltipModel(new(_box, TooltipPosition.Auto)).AddContent(new RewardTooltipContentInjection(_reward))
        );
}
