using Engine.Graphics;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.StepsLimit;

/// <summary>A small window with the stair, and the player at its foot.</summary>
abstract class StepsLimitHeroWindow(string title, string text) : FeatureWindow<StepsLimitModel>
{
    readonly PlayerPortrait _player = new(140) { Place = Place.At(0, 0, 140, 140, 110, 170) };

    protected override UIContainer Build()
    {
        var frame = new HeroFrame(StepsArt.Look, title, host: StepsArt.Host) { new Label(text, TextKind.Value) };
        frame.Hero.Add(new RTLTransform { new Picture(StepsArt.Stairs) });
        frame.Stage.Add(_player);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        _player.Refresh();
        return base.ShowInitiation(ct);
    }
}

sealed class StepsLimitStartWindow() : StepsLimitHeroWindow("stepslimit.name", "stepslimit.start.text")
{
    protected override UIContainer Build()
    {
        var frame = base.Build();
        frame.Add(AcceptButton("levelmodes.play"));
        return frame;
    }
}

/// <summary>Ends a day whose group was not completed, and shows how far the player came.</summary>
sealed class StepsLimitFinishWindow() : StepsLimitHeroWindow("stepslimit.finish.header", "stepslimit.finish.text")
{
    readonly StepsLimitProgressRow _levels = new();

    protected override UIContainer Build()
    {
        var frame = base.Build();
        frame.Add([_levels, AcceptButton("event.continue")]);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        _levels.Show(Feature.LevelsPerDay, Feature.CurrentGroupLevelIndex);
        return base.ShowInitiation(ct);
    }
}

sealed class StepsLimitInfoWindow() : FeatureInfoWindow<StepsLimitModel>(StepsArt.Look, "stepslimit.name")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (StepsArt.Footprints, "stepslimit.info.steps"),
            (StepsArt.Stairs, "stepslimit.info.levels"),
            (RewardChestView.SpriteOf(ChestKind.Red), "stepslimit.info.gift"),
        ];
}

sealed class StepsLimitResultScreen : RewardScreen
{
    readonly PlayerPortrait _player = new(150) { Place = Place.Center(150, 150, 0, 500) };

    protected override Tone Tone => StepsArt.Look.Tone;

    protected override UIContainer Build()
    {
        var frame = (RewardFrame)base.Build();
        _player.Object.MoveTo(frame.Header.Object.Parent!);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        _player.Refresh();
        return base.ShowInitiation(ct);
    }
}

/// <summary>The banner: the levels won, the gift, and the time until the day ends or the next one begins.</summary>
sealed class StepsLimitWidget : DayModeWidget<StepsLimitModel>
{
    [Inject]
    readonly NoticeController _notices = null!;

    protected override BaseWidgetFace CreateFace() => new BannerFace(StepsArt.Banner, "stepslimit.name");

    protected override void Refresh()
    {
        base.Refresh();
        var (won, total) = (Feature.CurrentGroupLevelIndex, Feature.LevelsPerDay);
        SetFill(
            (float)won / total,
            Feature.CanPlay ? new LocalizationText("stepslimit.widget.progress", won, total) : "stepslimit.newlevels"
        );
        SetPrize(Feature.Config.Reward, Feature.GroupCompleted);
    }

    protected override void OnClick()
    {
        if (Feature.Record.ResultsLocked)
            _notices.Show(new TextNoticeModel("stepslimit.newlevels"));
        else
            base.OnClick();
    }
}
