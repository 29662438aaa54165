using Engine.Graphics;
using Game.Art;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.Flasks;

/// <summary>Announces the event, which has already begun. Only its button leads on to the main window.</summary>
sealed class FlasksStartWindow : FeatureWindow<FlasksModel>
{
    protected override UIContainer Build() =>
        new HeroFrame(EventLook.Flasks, "magicflasks.title", FlasksArt.Hero(3), FlasksArt.Owl(Stance.Wave))
        {
            new Label("magicflasks.start.text"),
            CountdownRow(EventLook.Flasks),
            AcceptButton("magicflasks.start.play"),
        };
}

sealed class FlasksInfoWindow() : FeatureInfoWindow<FlasksModel>(EventLook.Flasks, "magicflasks.title")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (FlasksArt.Trio, "magicflasks.info.earn"),
            (FlasksArt.Clue, "magicflasks.info.guess"),
            (FlasksArt.Hero(5), "magicflasks.info.prize"),
        ];
}

/// <summary>Announces the next loop. The main window closes with it.</summary>
sealed class FlasksRestartWindow : FeatureWindow<FlasksModel>
{
    protected override AudioReference SoundShow => new("sounds/built");

    protected override UIContainer Build() =>
        new HeroFrame(EventLook.Flasks, "magicflasks.restart.title", FlasksArt.Hero(5), FlasksArt.Owl(Stance.Cheer))
        {
            new Label("magicflasks.restart.text"),
            AcceptButton("event.continue"),
        };

    protected override Task HideInitiation(CancellationToken ct)
    {
        Feature.Hide();
        return base.HideInitiation(ct);
    }
}

/// <param name="activeStage">The index of the stage in play, or -1 if there is none.</param>
sealed class FlasksRewardsWindowModel(FlasksModel flasks, int activeStage)
    : FeatureWindowModel(flasks, flasks.Visual.Rewards)
{
    public StageState GetStageStateForIndex(int index) =>
        index < activeStage ? StageState.Completed
        : index == activeStage ? StageState.Active
        : StageState.Next;
}

/// <summary>Lists the stages of the loop, with the last one's prize spread out below them.</summary>
sealed class FlasksRewardsWindow : FeatureWindow<FlasksModel>
{
    [Inject]
    readonly UITutorialLocker _locker = null!;

    readonly RewardListView _finalStage = new() { Grow = 1 };

    public ListView StagesListView { get; } =
        new(nameof(FlasksStageView), new Column { Gap = 0, Align = Align.Stretch });
    public ScrollArea ScrollView => field ??= new(StagesListView);

    protected override UIContainer Build() =>
        new WindowFrame("magicflasks.prizes.title", EventLook.Flasks.Tone)
        {
            ScrollView,
            new Label("magicflasks.prizes.final", TextKind.Value),
            new Inlay { new Picture(FlasksArt.Hero(5), 150), _finalStage },
        };

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        await base.ShowInitiation(ct);
        var model = (FlasksRewardsWindowModel)Model;
        var stages = Feature.Stages;
        ScrollView.IsLocked = false;
        ScrollView.Place = Place.Top(FlasksStageView.Height * Math.Min(stages.Count, 5.5f));
        await _finalStage.Spawn(stages[^1].Reward.Entries, ct);
        var rows = stages.Select(
            (stage, i) => new FlasksStageViewModel(i + 1, stage, model.GetStageStateForIndex(i), i + 1 == stages.Count)
        );
        await StagesListView.Spawn([.. rows], ct);
    }

    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await base.ShowCompletion(ct);
        if (
            StagesListView.GetFirstActiveInstance<FlasksStageView>(row => row.Model.State == StageState.Active) is
            { } active
        )
            await ScrollView.ScrollTo(active, ct: ct);
    }

    protected override void ClosedByUser()
    {
        if (!_locker.Locked)
            base.ClosedByUser();
    }
}

/// <summary>The banner on the events tab, with the solved stages and the loop's last prize.</summary>
sealed class FlasksWidget : FeatureWidget<FlasksModel>
{
    protected override BaseWidgetFace CreateFace() => new BannerFace(FlasksArt.Banner, "magicflasks.title");

    protected override void Refresh()
    {
        base.Refresh();
        var (solved, count) = (Feature.SolvedStages, Feature.Stages.Count);
        SetFill((float)solved / count, LocalizationText.Literal("{0}/{1}", solved, count));
        SetPrize(Feature.Stages[^1].Reward, picture: Chest);
    }

    static Sprite Chest => field ??= RewardChestView.SpriteOf(ChestKind.Lilac);
}
