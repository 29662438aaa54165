using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Events.Cascades;

/// <summary>The ladder: a bowl for each stage, left and right in turn, each spilling into the next.</summary>
sealed class CascadesStagesListView : Element
{
    const float Pitch = 180,
        Top = 230,
        Bottom = 200,
        Swing = 225;

    [Inject]
    readonly DependencyContainer _container = null!;

    readonly List<CascadesStageView> _stages = [];
    readonly Element _pillars = new(),
        _bowls = new(),
        _spills = new() { IgnoresPointer = true };

    public CascadesStagesListView() => Add([_pillars, _bowls, _spills]);

    public CascadesStageView this[int stage] => _stages[stage];

    /// <summary>Shows the stages before the active one as completed, and fills that one in part.</summary>
    public void Spawn(IReadOnlyList<CascadesStageConfig> stages, int activeStage, float fill)
    {
        while (_stages.Count < stages.Count)
            AddStage(_stages.Count);
        foreach (var (index, view) in _stages.Index())
        {
            view.Object.IsActiveSelf = view.Pillar.Object.IsActiveSelf = index < stages.Count;
            view.Spill.Alpha = 0;
            if (index >= stages.Count)
                continue;
            view.Initialize(index, stages);
            view.SetState(
                index < activeStage ? CascadesStageState.Completed
                : index == activeStage ? CascadesStageState.Active
                : CascadesStageState.Locked
            );
        }
        _stages[activeStage].Fill = fill;
        FixedSize = new(1080, Top + (stages.Count - 1) * Pitch + Bottom);
    }

    /// <summary>Returns the offset at which a scroll area has a stage in its middle.</summary>
    public static float OffsetOf(int stage, ScrollArea scroll) =>
        Math.Clamp(Top + stage * Pitch - scroll.Size.Y / 2, 0, scroll.MaxOffset);

    // The spills are drawn for one side each.
    protected override void ArrangeChildren(bool mirror) => base.ArrangeChildren(mirror: false);

    void AddStage(int index)
    {
        var side = index % 2 == 0 ? -1 : 1;
        var (x, y) = (540 + side * Swing, Top + index * Pitch);
        var view = new CascadesStageView { Place = EventFrame.At(x, y, 440, 150) };
        view.Pillar.Place = EventFrame.At(x, y + 200, 150, 300);
        view.Spill.Sprite = CascadesArt.Spill(toRight: side < 0);
        view.Spill.Place = EventFrame.At(x - side * 190, y - 40, 200, 200) with
        {
            Pivot = new(side < 0 ? 0.05f : 0.95f, 0.95f),
        };
        _stages.Add(view);
        _pillars.Add(view.Pillar);
        _bowls.Add(view);
        _spills.Add(view.Spill);
        _container.InjectTree(view.Object);
    }
}

enum CascadesStageState
{
    Locked,
    Active,
    Completed,
}

/// <summary>One stage: a bowl with its number, its water, and its prize or a tick.</summary>
sealed class CascadesStageView : Element
{
    static readonly Sprite Dry = CascadesArt.Bowl(isLit: false),
        Lit = CascadesArt.Bowl(isLit: true),
        Water = CascadesArt.Pool,
        Column = CascadesArt.Pillar,
        Tick = EventArt.Tick,
        Teal = KitArt.Badge(EventLook.Cascades.Tone),
        Gold = KitArt.Badge(Toy.Flame);

    readonly Picture _bowl = new();
    readonly Picture _water = new(Water) { Place = Place.Center(380, 62, 0, 34) };
    readonly Picture _tick = new(Tick) { Place = Place.Center(100, 100, 0, 76) };
    readonly CascadesStageRewardView _reward = new(150) { Place = Place.Center(0, 0, 0, 104) };
    readonly Slice _chip = new() { Place = Place.Center(84, 56, 0, -52) };
    readonly Label _number = new() { Style = new(36, true), MaxLines = 1 };
    bool _isLast;

    public CascadesStageView()
    {
        _chip.Add(_number);
        Add([_bowl, _water, _chip, _reward, _tick]);
    }

    /// <summary>The parts that lie behind and in front of all bowls. The ladder places them.</summary>
    public Picture Pillar { get; } = new(Column);

    /// <inheritdoc cref="Pillar"/>
    public Picture Spill { get; } = new();
    public Element Surface => _water;
    public CascadesStageState State { get; private set; }

    /// <summary>The level of the water, from 0 to 1.</summary>
    public float Fill
    {
        set
        {
            _water.Alpha = Math.Min(1, value * 20);
            _water.Object.Scale = new(float.Lerp(0.35f, 1, value), float.Lerp(0.45f, 1, value), 1);
            _water.Object.Position = new(0, -12 * (1 - value), 0);
        }
    }

    public void Initialize(int index, IReadOnlyList<CascadesStageConfig> stages)
    {
        _isLast = index == stages.Count - 1;
        _number.SetLiteral("{0}", index + 1);
        _reward.Initialize(stages, index);
        _reward.Object.Scale = new(_isLast ? 1.35f : 1);
    }

    public void SetState(CascadesStageState state)
    {
        State = state;
        var isCompleted = state == CascadesStageState.Completed;
        _bowl.Sprite = state == CascadesStageState.Locked ? Dry : Lit;
        _chip.Sprite = state == CascadesStageState.Active ? Gold : Teal;
        _chip.Ink = (state == CascadesStageState.Active ? Toy.Flame : EventLook.Cascades.Tone).SignInk;
        _tick.Object.IsActiveSelf = isCompleted;
        _reward.Object.IsActiveSelf = !isCompleted;
        Spill.Alpha = isCompleted && !_isLast ? 1 : 0;
        Spill.Object.Scale = _tick.Object.Scale = new(1);
        Fill = isCompleted ? 1 : 0;
    }

    /// <summary>Ticks the stage off while its water runs over the rim.</summary>
    public Task Overflow(float seconds, CancellationToken ct)
    {
        SetState(CascadesStageState.Completed);
        Pose(0);
        return Object.Scene!.Loop.Play(seconds, Pose, Ease.Linear, ct);

        void Pose(float t)
        {
            _tick.Object.Scale = new(Ease.OutBack(t));
            Spill.Object.Scale = new(Ease.OutQuad(t), Ease.InOutQuad(t), 1);
        }
    }
}

/// <summary>A stage's prize: its only item, or a chest that lists several when it is clicked.</summary>
sealed class CascadesStageRewardView : Pressable
{
    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly Picture _chest = new();
    readonly PackDisplay _single;
    Reward _reward = new();

    public CascadesStageRewardView(float side)
    {
        FixedSize = new(side);
        _single = new(side * 0.76f, side * 0.28f);
        Add([_chest, _single]);
        Clicked = OnClick;
    }

    /// <summary>Whether a single item is shown with its amount.</summary>
    public bool ShowsAmount
    {
        init => _single.Label.Object.IsActiveSelf = value;
    }

    public void Initialize(IReadOnlyList<CascadesStageConfig> stages, int index)
    {
        _reward = stages[index].Reward;
        var isMultiple = _reward.Entries.Count > 1;
        _chest.Sprite = isMultiple ? RewardChestView.SpriteOf(StageStrip.ChestOf(index, stages.Count)) : null;
        _single.Object.IsActiveSelf = _reward.Entries.Count == 1;
        _single.Show(_reward.Packs.FirstOrDefault());
        IsInteractable = isMultiple;
    }

    void OnClick() =>
        _tooltips.Show(
            new TooltipModel(new TooltipParameters(this, TooltipPosition.Above)).AddContent(
                new RewardTooltipContentInjection(_reward)
            )
        );
}

/// <summary>The points within a stage, between the event's token and that stage's prize.</summary>
sealed class CascadesStageProgressView : Element
{
    const float SwapSeconds = 0.16f,
        PauseSeconds = 0.5f;

    static readonly AudioReference FillSound = new("sounds/trickle");

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly CascadesStageRewardView _reward = new(130);
    readonly LadderBar _bar;

    public CascadesStageProgressView(float width = 900) =>
        Add(
            _bar = new(prize: _reward, tone: CascadesArt.Rain)
            {
                FixedSize = new(width, 120),
                Place = Place.Center(),
                StageSeconds = 0.3f,
            }
        );

    public float Fill => _bar.Fill;

    /// <param name="lastSeen">Whether to show the points that the progress screen last showed, not the current ones.</param>
    public void Initialize(CascadesModel model, bool lastSeen)
    {
        var points = lastSeen ? model.Record.VisualScore : model.GetPlayerPoints();
        _bar.Token.Sprite = model.ScoreItem.LoadItemIcon();
        _bar.Show(model.Ladder, points);
        _reward.Initialize(model.Stages, model.GetStageIndexAndOffset(points).Index);
        _reward.Object.Scale = new(1);
    }

    /// <summary>Runs from the points last seen to the current ones, and swaps the prize after each full stage.</summary>
    /// <param name="full">Receives the index of a stage while its bar is full.</param>
    public async Task UpdateProgress(CascadesModel model, Func<int, Task> full, CancellationToken ct)
    {
        var loop = Object.Scene!.Loop;
        _audio.PlaySound(FillSound);
        await _bar.Run(model.GetProgressDelta(), OnFull, ct);
        await loop.DelayUnscaled(PauseSeconds, ct);

        async Task OnFull(int stage)
        {
            await full(stage);
            if (stage + 1 >= model.Stages.Count)
                return;
            await loop.Play(SwapSeconds, t => _reward.Object.Scale = new(1 - t), Ease.InQuad, ct);
            _reward.Initialize(model.Stages, stage + 1);
            await loop.Play(SwapSeconds, t => _reward.Object.Scale = new(t), Ease.OutBack, ct);
            _audio.PlaySound(FillSound);
        }
    }
}
