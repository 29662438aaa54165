using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Meta.LiveOps;

namespace Game.Competitions.Sprints;

sealed class SprintsWelcomeWindow : FeatureWindow<SprintsModel>
{
    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly Label _description = new(TextKind.Heading);
    readonly SquareButton _info = new(Sign.Help) { Place = Place.At(0, 0, x: -20, y: 288) };

    protected override UIContainer Build()
    {
        var frame = new HeroFrame(EventLook.Sprint, "sprints.title", SprintArt.Hero)
        {
            _description,
            new Label("sprints.welcome.text"),
            CountdownRow(EventLook.Sprint),
            AcceptButton("sprints.start"),
        };
        _info.Clicked = OnInfoClick;
        frame.Stage.Add(_info);
        return frame;
    }

    protected override void OnInitialize() => _description.Set("sprints.goal", Feature.Balance.MaxScore);

    void OnInfoClick()
    {
        var rewards = Enumerable.Range(1, 3).Select(Feature.GetReward).ToList();
        var parameters = new TooltipParameters(_info, TooltipPosition.Below) { BoundaryRect = Container };
        _tooltips.Show(new TooltipModel(parameters).AddContent(new SprintsWelcomeTooltipContentInjection(rewards)));
    }
}

/// <param name="rewards">The rewards of the first places, in order.</param>
sealed class SprintsWelcomeTooltipContentInjection(IReadOnlyList<Reward?> rewards)
    : UIModuleInjection(nameof(SprintsWelcomeTooltipContent), Tooltip.Root, "SprintsWelcomeTooltip", int.MaxValue)
{
    public IReadOnlyList<Reward?> Rewards => rewards;
}

sealed class SprintsWelcomeTooltipContent : UIModule<SprintsWelcomeTooltipContentInjection>
{
    readonly PackListView[] _lists = [new(), new(), new()];

    protected override Element Build()
    {
        var rows = new Column { Gap = 12, Align = Align.Start };
        foreach (var (index, list) in _lists.Index())
        {
            var medal = new PlaceMedal(80);
            medal.Show(index + 1);
            rows.Add(new Row { medal, list });
        }
        return rows;
    }

    protected override Task OnInitialize(CancellationToken ct) =>
        Task.WhenAll(_lists.Zip(Injection.Rewards, (list, reward) => list.Spawn(reward?.Packs.ToList() ?? [], ct)));
}

sealed class SprintsInfoWindow() : FeatureInfoWindow<SprintsModel>(EventLook.Sprint, "sprints.title")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (SprintArt.Kart(Toy.Brass, hasTrail: false), "sprints.info.win"),
            (SprintArt.Flag, "sprints.info.finish"),
            (RewardChestView.SpriteOf(ChestKind.Red), "sprints.info.prize"),
        ];
}
