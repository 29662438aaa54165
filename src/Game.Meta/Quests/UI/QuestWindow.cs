using Engine.Graphics;
using Game.Art;
using Game.Meta.LiveOps;

namespace Game.Meta.Quests;

abstract class QuestWindowModel(IQuestFeature feature, bool isAuto, string? template = null) : WindowModel(template)
{
    public IQuestFeature Feature => feature;

    /// <summary>Whether the game opened the window instead of the player.</summary>
    public bool IsAuto => isAuto;
}

/// <summary>
/// Lists a day's quests under bars of points, and plays the progress since the player's last look. It cannot be
/// closed while it does.
/// </summary>
abstract class QuestWindow<TModel>(EventLook look) : ReplayWindow<TModel>
    where TModel : QuestWindowModel
{
    const float PauseSeconds = 0.1f,
        QuiverSeconds = 0.9f;

    static readonly Sprite Waving = CastArt.Whole(Critter.Bear, Stance.Wave),
        Cheering = CastArt.Whole(Critter.Bear, Stance.Cheer);

    readonly ListView _quests = new(
        nameof(QuestItemView),
        new Column
        {
            Gap = 14,
            Align = Align.Stretch,
            Padding = new(0, 10, 0, 24),
        }
    );
    ScrollArea _scroll = null!;

    [Inject]
    protected WindowManager Windows { get; private set; } = null!;

    [Inject]
    TooltipController Tooltips { get; set; } = null!;

    protected IdleFigure Bear { get; } = new(Waving, Cheering);
    protected Picture Target { get; } = new(QuestArt.LargeTarget);

    /// <summary>The bars, in the order in which they fill.</summary>
    protected abstract IReadOnlyList<QuestsProgressView> Bars { get; }

    protected abstract WindowModel CreateInfo();

    /// <summary>Adds the list of quests to the frame, below the given height of its deck.</summary>
    protected EventFrame WithQuests(EventFrame frame, float top)
    {
        frame.Add(_scroll = new(_quests) { Place = Place.Fill(44, top, 44, 0) });
        frame.Header.InfoClicked = UnlessHeld(() => Windows.Show(CreateInfo()));
        return frame;
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        var end = QuestDay.EndOf(QuestDay.Today);
        Frame.Header.Countdown.Start(() => Math.Max(0, end - TimeMachine.NowSeconds()));
        Bear.Sprite = Waving;
        await SpawnQuests(ct);
        await base.ShowInitiation(ct);
    }

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await base.ShowCompletion(ct);
        Model.Feature.OnWindowShown(Model.IsAuto);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        Tooltips.Hide();
        return base.HideInitiation(ct);
    }

    /// <summary>Lists the quests by their points. Those whose completion the player has seen come last.</summary>
    protected Task SpawnQuests(CancellationToken ct)
    {
        var feature = Model.Feature;
        var items = Bars.Select(bar => bar.PointItem).ToList();
        var rows = feature
            .Quests.OrderBy(quest => quest is { IsCollected: true, IsDirty: false })
            .ThenBy(feature.GetReward)
            .Select(quest => new QuestItemContext(quest, feature, items, look));
        _scroll.Offset = 0;
        return _quests.Spawn(rows.ToList(), ct);
    }

    protected override async Task Replay(CancellationToken ct)
    {
        using var held = Hold();
        // A gift can advance a quest, which then needs another pass.
        do await AnimatePass(ct);
        while (_quests.ActiveInstances<QuestItemView>().Any(row => row.HasNews));
        OnAnimated();
    }

    /// <summary>Called when all progress has been shown.</summary>
    protected virtual void OnAnimated() { }

    async Task AnimatePass(CancellationToken ct)
    {
        var isPaying = Model.Feature.GetUncollectedQuestsCount() > 0;
        await Task.WhenAll(_quests.ActiveInstances<QuestItemView>().ToList().Select(row => row.AnimateProgress(ct)));
        if (isPaying)
            Celebrate(ct);
        foreach (var bar in Bars)
        {
            await Loop.Delay(PauseSeconds, ct);
            await bar.AnimateProgressBar(ct);
        }
    }

    void Celebrate(CancellationToken ct)
    {
        Bear.Sprite = Cheering;
        Loop.Play(QuiverSeconds, t => Target.Object.Angle = 9 * (1 - t) * MathF.Sin(t * 5 * MathF.Tau), Ease.Linear, ct)
            .Forget();
    }
}

/// <summary>Explains quests in three pictures: play, earn points, open chests.</summary>
abstract class QuestInfoWindow<TModel>(
    EventLook look,
    string title,
    (Sprite Picture, string Text) points,
    (Sprite Picture, string Text) gifts
) : Window<TModel>
    where TModel : WindowModel
{
    protected override UIContainer Build() =>
        InfoFrame.Create(title, look.Tone, [(QuestArt.Target, "quest.info.play"), points, gifts], Close);
}
