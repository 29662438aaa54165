using System.Numerics;
using Engine.Graphics;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;

namespace Game.Events.StepsLimit;

enum StepsLimitLevelViewState
{
    Locked = 0,
    Active = 1,
    Completed = 2,
}

/// <summary>The number of one of the day's levels on a tile, with a tick once it is won.</summary>
sealed class StepsLimitLevelIndexView : Slice
{
    const float StampSeconds = 0.45f;

    static readonly Sprite Tick = EventArt.Tick;
    static readonly Sprite[] Tiles =
    [
        EventArt.Slab(Theme.Steel),
        EventArt.Slab(Toy.Brass),
        EventArt.Slab(StepsArt.Look.Tone),
    ];

    readonly Picture _tick = new(Tick) { Place = Place.At(1, 0, 72, 72, 22, -16) };

    public StepsLimitLevelIndexView(int index)
    {
        FixedSize = new(132);
        var number = new Label { Style = new(72, true), Place = Place.Fill(0, 0, 0, 10) };
        number.SetLiteral("{0}", index + 1);
        Add([number, _tick]);
    }

    public StepsLimitLevelViewState State
    {
        get;
        set
        {
            field = value;
            Sprite = Tiles[(int)value];
            Ink = value == StepsLimitLevelViewState.Active ? Theme.Gold.Ink : StepsArt.Look.Tone.Ink;
            _tick.Object.IsActiveSelf = value == StepsLimitLevelViewState.Completed;
        }
    }

    public static StepsLimitLevelViewState StateOf(int index, int active) =>
        index < active ? StepsLimitLevelViewState.Completed
        : index == active ? StepsLimitLevelViewState.Active
        : StepsLimitLevelViewState.Locked;

    public Task PlayCompleteAnimation(CancellationToken ct)
    {
        State = StepsLimitLevelViewState.Completed;
        return Object.Scene!.Loop.Play(
            StampSeconds,
            t => _tick.Object.Scale = new(new Vector2(2.4f - 1.4f * t), 1),
            Ease.OutBack,
            ct
        );
    }
}

/// <summary>The day's levels side by side, joined by lines.</summary>
sealed class StepsLimitProgressRow : Inlay
{
    static readonly Sprite Line = EventArt.Chip(StepsArt.Stone.Shadow);

    readonly List<StepsLimitLevelIndexView> _views = [];

    public StepsLimitProgressRow()
    {
        Padding = 36;
        Pack = Align.Center;
    }

    /// <param name="active">The index of the highlighted level. Those before it are won.</param>
    public void Show(int count, int active)
    {
        Object.DestroyChildren();
        _views.Clear();
        for (var i = 0; i < count; i++)
        {
            if (i > 0)
                Add(new Picture(Line, 120f / count));
            _views.Add(new(i) { State = StepsLimitLevelIndexView.StateOf(i, active) });
            Add(_views[i]);
        }
    }

    public Task PlayCompleteAnimation(int index, CancellationToken ct) =>
        _views.ElementAtOrDefault(index)?.PlayCompleteAnimation(ct) ?? Task.CompletedTask;
}

/// <summary>The card of one of the day's levels. To play, it stands up; won, it sinks in; locked, it is dim.</summary>
sealed class StepsLimitLevelView : Slice
{
    const float ChangeSeconds = 0.35f;

    static readonly Sprite Footprints = StepsArt.Footprints,
        Padlock = IconArt.Lock;
    static readonly Sprite[] Faces =
    [
        EventArt.Slab(Tone.Of(0x3A5876)),
        EventArt.Slab(Toy.Cream),
        EventArt.Basin(StepsArt.Look),
    ];

    readonly StepsLimitLevelIndexView _index;
    readonly Picture _padlock = new(Padlock) { Place = Place.At(0, 0.5f, 64, 64, 124, -50) };

    public StepsLimitLevelView(int index, StepsLimitLevelConfig level)
    {
        _index = new(index) { Place = Place.At(0, 0.5f, 132, 132, 34, 4) };
        var title = new Label
        {
            Style = new(52, true),
            MaxLines = 1,
            Side = Side.Start,
            Place = Place.At(0, 0.5f, 290, 70, 204, 34),
        };
        title.Set("core.main.gameplay.level", index + 1);
        var size = new Label(LevelSize.KeyOf(level.Size))
        {
            Style = new(36, true),
            MaxLines = 1,
            Side = Side.Start,
            Alpha = 0.75f,
            Place = Place.At(0, 0.5f, 290, 50, 204, -26),
        };
        var steps = new Label { Style = new(64, true), Place = Place.At(1, 0.5f, 110, 90, -24, 6) };
        steps.SetLiteral("{0}", level.Steps);
        Add([
            _index,
            _padlock,
            title,
            size,
            new Picture(Footprints) { Place = Place.At(1, 0.5f, 96, 96, -132, 6) },
            steps,
        ]);
    }

    public StepsLimitLevelViewState State
    {
        get => _index.State;
        set
        {
            _index.State = value;
            Sprite = Faces[(int)value];
            Ink =
                value == StepsLimitLevelViewState.Active ? new(Toy.Night.Tint.ToColor()) : new(Color.White.Fade(0.8f));
            _padlock.Object.IsActiveSelf = value == StepsLimitLevelViewState.Locked;
        }
    }

    public async Task UpdateState(StepsLimitLevelViewState state, CancellationToken ct)
    {
        if (state == State)
            return;
        State = state;
        await (
            state == StepsLimitLevelViewState.Completed
                ? _index.PlayCompleteAnimation(ct)
                : Object.Scene!.Loop.Play(
                    ChangeSeconds,
                    t => Object.Scale = new(new Vector2(0.85f + 0.15f * t), 1),
                    Ease.OutBack,
                    ct
                )
        );
    }
}
