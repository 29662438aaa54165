using Engine.Graphics;
using Game.Items;
using Game.Meta.LiveOps;
using Kernel.Art;

namespace Game.Events.Winstreak;

/// <param name="fromQueue">Whether the window opened by itself. Its caller then starts the event.</param>
sealed class WinstreakWelcomeWindowModel(WinstreakModel model, bool fromQueue)
    : FeatureWindowModel(model, model.Config.WelcomeWindow.ToString())
{
    public bool FromQueue => fromQueue;
    public bool Started => Accepted;
}

sealed class WinstreakWelcomeWindow : FeatureWindow<WinstreakModel>
{
    static readonly ItemReference[] ItemsOrder =
    [
        GameItems.Coins,
        GameItems.Lives,
        GameItems.MoreBelt,
        GameItems.Storage,
        GameItems.Wand,
    ];

    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly SquareButton _info = new(Sign.Help) { Place = Place.At(0, 0, x: -20, y: 288) };

    protected override UIContainer Build()
    {
        var start = new Row { Pack = Align.Center };
        start.Add(EventFrame.GoButton("winstreak.start", OnStartClick));
        var frame = new HeroFrame(EventLook.Streak, "winstreak.title", StreakArt.Hero)
        {
            new Label("winstreak.welcome", TextKind.Heading),
            new Label("winstreak.info.gift"),
            CountdownRow(EventLook.Streak),
            start,
        };
        _info.Clicked = OnInfoClick;
        frame.Stage.Add(_info);
        return frame;
    }

    void OnStartClick()
    {
        var streak = Feature;
        var startsItself = Model is WinstreakWelcomeWindowModel { FromQueue: false };
        Accept();
        if (startsItself)
            streak.Start("welcome", showWindow: true);
    }

    void OnInfoClick()
    {
        var packs = Transaction
            .Merge(Feature.Checkpoints.SelectMany(checkpoint => checkpoint.Rewards.Packs))
            .OrderBy(pack => Array.IndexOf(ItemsOrder, pack.Reference));
        _tooltips.ShowGift(_info, TooltipPosition.Below, packs);
    }
}

sealed class WinstreakInfoWindowModel(WinstreakModel model)
    : FeatureWindowModel(model, model.Config.InfoWindow.ToString());

sealed class WinstreakInfoWindow() : FeatureInfoWindow<WinstreakModel>(EventLook.Streak, "winstreak.title")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (StreakArt.Step(BlockColorPalette.Rose), "winstreak.info.win"),
            (StreakArt.Balloon, "winstreak.info.gift"),
            (StreakArt.Rubble, "winstreak.info.lose"),
        ];

    protected override void OnInitialize() =>
        LabelOf("winstreak.info.lose")
            .Set(Feature.SaveOnCheckpoints ? "winstreak.info.lose" : "winstreak.info.lose_all");
}

/// <summary>Tells the player on the lose screen how many blocks would crumble.</summary>
sealed class WinstreakLoseScreenInjection : UIModule<UIModuleInjection>
{
    [Inject]
    readonly WinstreakManager _manager = null!;

    readonly StakeRow _row = new(StreakArt.Emblem);

    protected override Element Build() => _row;

    protected override Task OnInitialize(CancellationToken ct)
    {
        if (_manager.TryGet<WinstreakModel>(InstanceID, out var streak))
            _row.Text.Set(
                "winstreak.lose",
                streak.SaveOnCheckpoints ? streak.Record.CurrentStreak : streak.CalculateCurrentPosition()
            );
        return Task.CompletedTask;
    }
}

static class GiftTooltips
{
    public static void ShowGift(
        this TooltipController tooltips,
        Element anchor,
        TooltipPosition side,
        IEnumerable<IPack> packs
    ) =>
        tooltips.Show(
            new TooltipModel(new TooltipParameters(anchor, side)).AddContent(
                new RewardTooltipContentInjection([.. packs])
            )
        );
}
