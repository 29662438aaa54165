using Engine.Graphics;
using Game.Art;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.Bingo;

sealed class BingoStartWindow : FeatureWindow<BingoModel>
{
    readonly Label _description = new();
    readonly PackListView _prize = new() { Grow = 1 };

    protected override UIContainer Build() =>
        new HeroFrame(EventLook.Bingo, "bingo.title", BingoArt.Drum, BingoArt.Cat(Stance.Wave))
        {
            _description,
            new Inlay { _prize },
            CountdownRow(EventLook.Bingo),
            AcceptButton("bingo.start.play"),
        };

    protected override Task OnInitializeAsync(CancellationToken ct)
    {
        _description.Set("bingo.start.description", Feature.GetPreset().BoardSize);
        return _prize.Spawn(Feature.Config.CompleteReward.Packs.ToList(), ct);
    }
}

sealed class BingoFinishWindow : FeatureWindow<BingoModel>
{
    protected override UIContainer Build() =>
        new HeroFrame(EventLook.Bingo, "bingo.finish.title", BingoArt.Drum, BingoArt.Cat(Stance.Stand))
        {
            new Label("bingo.finish.description"),
            AcceptButton("event.continue"),
        };
}

sealed class BingoInfoWindowModel : FeatureWindowModel
{
    public BingoInfoWindowModel(BingoModel bingo)
        : base(bingo, bingo.Visual.Info.ToString()) => Layer = UILayer.Overlay;
}

sealed class BingoInfoWindow() : FeatureInfoWindow<BingoModel>(EventLook.Bingo, "bingo.title")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (BingoArt.Stamp, "bingo.info.tasks"),
            (BingoArt.KeyAndLock, "bingo.info.locks"),
            (BingoArt.Card, "bingo.info.line"),
        ];
}

sealed class BingoWidget : FeatureWidget<BingoModel>
{
    protected override bool HasClaim => Feature.Record.RewardedPending;
    protected override LocalizationText? Caption => HasClaim ? new("bingo.reward.header") : base.Caption;

    protected override BaseWidgetFace CreateFace() => new BannerFace(BingoArt.Banner, "bingo.title");

    protected override void Refresh()
    {
        base.Refresh();
        var (run, size) = (Feature.GetVisualLineState().Progress, Feature.GetPreset().BoardSize);
        SetFill((float)run / size, LocalizationText.Literal($"{run}/{size}"));
        SetPrize(Feature.Config.CompleteReward, picture: RewardChestView.SpriteOf(BingoArt.Chest));
    }
}
