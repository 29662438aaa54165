using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>The prize strip of an event: its token, a bar with the points of the current stage, and the next prize.</summary>
public sealed class LadderBar : Element
{
    const float MinSeconds = 0.2f;

    readonly ProgressBar _bar;
    readonly Label _count = new()
    {
        Style = new(36, true),
        MaxLines = 1,
        Ink = new(Color.White, Lettering.RimColor.ToColor()),
    };
    float _earned;

    /// <param name="prize">What stands at the bar's end, such as a <see cref="WidgetRewardGiftView"/>.</param>
    public LadderBar(Sprite? token = null, Element? prize = null, Tone? tone = null)
    {
        FixedSize = new(900, 120);
        _bar = new DeckBar(tone) { Place = Place.Fill(60, 36, 70, 36) };
        _bar.Add(_count);
        Add([_bar, Token]);
        Token.Sprite = token;
        if (prize == null)
            return;
        prize.Place = Place.At(1, 0.5f);
        Add(prize);
    }

    public Picture Token { get; } = new() { Place = Place.At(0, 0.5f, 110, 110) };

    /// <summary>How long a whole stage takes to fill.</summary>
    public float StageSeconds { get; init; } = 0.7f;

    /// <summary>How full the bar is at the moment, from 0 to 1.</summary>
    public float Fill => _bar.Value;

    public void Show(Ladder ladder, int score)
    {
        var (earned, needed) = ladder.PointsOf(score);
        Show(earned, needed);
    }

    /// <summary>Fills up for each stage in turn. The first one continues from the points shown.</summary>
    /// <param name="completed">Receives the index of a completed stage while the bar is full.</param>
    public async Task Run(
        IEnumerable<StageProgress> stages,
        Func<int, Task>? completed = null,
        CancellationToken ct = default
    )
    {
        foreach (var stage in stages)
        {
            await FillTo(stage, ct);
            if (!stage.Completed)
                break;
            if (completed != null)
                await completed(stage.StageIndex);
            ct.ThrowIfCancellationRequested();
            _earned = 0;
        }
    }

    Task FillTo(StageProgress stage, CancellationToken ct)
    {
        var from = _earned;
        var share = (stage.Current - from) / Math.Max(1, stage.Target);
        return Object.Scene!.Loop.Play(
            Math.Max(MinSeconds, StageSeconds * share),
            t => Show(float.Lerp(from, stage.Current, t), stage.Target),
            Ease.InOutSine,
            ct
        );
    }

    void Show(float earned, int needed)
    {
        _earned = earned;
        _bar.Value = needed > 0 ? earned / needed : 1;
        _count.SetLiteral("{0}/{1}", (int)earned, needed);
    }
}

public enum StageState
{
    Next,
    Active,
    Completed,
    Failed,
}

/// <summary>A row of gifts on a track, one per stage. Clicking a gift lists its reward.</summary>
public sealed class StageStrip : Element
{
    const float GiftSize = 120;

    static readonly Sprite Cross = KitArt.Badge(Theme.Stop);

    [Inject]
    readonly DependencyContainer _container = null!;

    readonly DeckBar _track = new() { Place = Place.Fill(GiftSize / 2, 54, GiftSize / 2, 54) };
    readonly Element _gifts = new() { Place = Place.Fill(GiftSize / 2, 0, GiftSize / 2, 0) };

    public StageStrip()
    {
        FixedSize = new(900, 140);
        Add([_track, _gifts]);
    }

    /// <summary>Returns a chest that grows grander from the first stage to the last.</summary>
    public static ChestKind ChestOf(int stage, int count) => (ChestKind)(count < 2 ? 3 : stage * 3 / (count - 1));

    public void Show(IReadOnlyList<(Reward? Reward, StageState State)> stages)
    {
        foreach (var old in _gifts.Elements.ToList())
            old.Object.Destroy();
        var gaps = Math.Max(1, stages.Count - 1);
        foreach (var (index, (reward, state)) in stages.Index())
        {
            var picture = RewardChestView.SpriteOf(ChestOf(index, stages.Count));
            var gift = new WidgetRewardGiftView(picture, state == StageState.Active ? GiftSize * 1.2f : GiftSize * 0.9f)
            {
                Place = Place.At((float)index / gaps, 0.5f) with { Pivot = new(0.5f) },
                Alpha = state == StageState.Failed ? 0.55f : 1,
            };
            if (state == StageState.Failed)
                gift.Add(FailureMark());
            _gifts.Add(gift);
            _container.InjectTree(gift.Object);
            gift.Initialize(reward, state == StageState.Completed);
        }
        _track.Value = (float)(stages.Count(stage => stage.State != StageState.Next) - 1) / gaps;
    }

    static Slice FailureMark()
    {
        var mark = new Slice(Cross) { Place = Place.At(1, 0, 54, 54) };
        mark.Add(new SignPicture(Sign.Close, 32) { Place = Place.Center() });
        return mark;
    }
}
