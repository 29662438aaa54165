using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;
using Game.Widgets;

namespace Game.Events.DailyLevels;

sealed class DailyLevelsStartWindow : FeatureWindow<DailyLevelsModel>
{
    protected override UIContainer Build() =>
        new HeroFrame(DailyArt.Look, "dailylevels.name", DailyArt.Stopwatch, DailyArt.Host)
        {
            new Label("dailylevels.start.text", TextKind.Value),
            AcceptButton("levelmodes.play"),
        };
}

sealed class DailyLevelsInfoWindow() : FeatureInfoWindow<DailyLevelsModel>(DailyArt.Look, "dailylevels.name")
{
    protected override IEnumerable<(Sprite Picture, string Text)> Steps =>
        [
            (DailyArt.Stopwatch, "dailylevels.info.time"),
            (PrizeArt.Cup(Toy.Brass), "dailylevels.info.board"),
            (RewardChestView.SpriteOf(ChestKind.Red), "dailylevels.info.reward"),
        ];
}

/// <summary>Ends a day on which the player's place earns nothing, and shows the board around that place.</summary>
sealed class DailyLevelsLoseWindow : FeatureWindow<DailyLevelsModel>
{
    readonly LeaderboardView _leaderboard = new(DailyArt.Rows) { FixedSize = new(860, 5 * LeaderboardItem.RowPitch) };

    public DailyLevelsLoseWindow() => _leaderboard.Scroll.Place = Place.Fill(-24, 0, -24, 0);

    protected override UIContainer Build() =>
        new WindowFrame("dailylevels.name", DailyArt.Look.Tone)
        {
            new Label("dailylevels.lose.text", TextKind.Value),
            _leaderboard,
            new Label("leaderboard.computer_rivals", TextKind.Small),
            AcceptButton("event.continue"),
        };

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        _leaderboard.Initialize(Feature, DailyLevelsModel.Board);
        await base.ShowInitiation(ct);
    }

    protected override Task ShowCompletion(CancellationToken ct) =>
        Task.WhenAll(base.ShowCompletion(ct), _leaderboard.AnimateScrollPosition(0, ct));
}

sealed class DailyLevelsResultScreenModel : RewardScreenModel
{
    public DailyLevelsResultScreenModel(
        ResultType result,
        LeaderboardUser player,
        IReadOnlyList<LeaderboardUser> leaders,
        IEnumerable<Reward> rewards,
        string template
    )
        : base(rewards, null, template)
    {
        Result = result;
        Player = player;
        Leaders = leaders;
        Header =
            result == ResultType.Task3
                ? "dailylevels.result.first"
                : new LocalizationText("dailylevels.result.place", player.Place);
        Footer = DefaultFooter;
    }

    public ResultType Result { get; }
    public LeaderboardUser Player { get; }

    /// <summary>The users in the first three places.</summary>
    public IReadOnlyList<LeaderboardUser> Leaders { get; }
}

/// <summary>Shows a place's reward between the day's three best and the player's own row.</summary>
sealed class DailyLevelsResultScreen : RewardScreen
{
    readonly LeaderView[] _leaders = [new(0, 470), new(-290, 440), new(290, 440)];
    readonly LeaderboardUserView _playerView = new(DailyArt.Rows)
    {
        Place = Place.Center(940, LeaderboardUserView.Height, 0, -440),
    };

    protected override Tone Tone => DailyArt.Look.Tone;

    protected override UIContainer Build()
    {
        var frame = (RewardFrame)base.Build();
        foreach (var view in _leaders.Append<Element>(_playerView))
            view.Object.MoveTo(frame.Header.Object.Parent!);
        return frame;
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        var result = (DailyLevelsResultScreenModel)Model;
        _playerView.Initialize(result.Player);
        foreach (var (index, view) in _leaders.Index())
        {
            view.Object.IsActiveSelf = index < result.Leaders.Count;
            if (index < result.Leaders.Count)
                view.Initialize(result.Leaders[index]);
        }
        return base.ShowInitiation(ct);
    }

    sealed class LeaderView : LeaderboardUserViewBase
    {
        public LeaderView(float x, float y)
        {
            Place = Place.Center(270, 230, x, y);
            Avatar = new(130) { Place = Place.At(0.5f, 1, 130, 130) };
            Nickname = new()
            {
                Style = new(34, true),
                MaxLines = 1,
                Place = Place.Bottom(46, 46),
            };
            ScoreLabel = new(new Label(TextKind.Value), DailyArt.Rows.FormatScore!) { Place = Place.Bottom(50) };
            PlaceLabel = new(useNumberGroups: false);
            Add([
                Avatar,
                Nickname,
                ScoreLabel,
                new PlaceMedal(PlaceLabel) { Place = Place.At(0.5f, 1, 64, 64, -76, 10) },
            ]);
        }
    }
}

/// <summary>The banner: what its countdown leads to, and the chests of the day's tasks.</summary>
sealed class DailyLevelsWidget : DayModeWidget<DailyLevelsModel>
{
    readonly Label _timerTitle = new()
    {
        Style = new(32, true),
        Side = Side.Start,
        MaxLines = 1,
        Place = Place.At(0, 0.5f, 240, 50, 336),
    };

    readonly WidgetRewardGiftView[] _gifts =
    [
        .. DailyLevelsTasks.Chests.Select(
            (chest, index) =>
                new WidgetRewardGiftView(RewardChestView.SpriteOf(chest))
                {
                    Place = Place.At(0, 0, 110, 96, 44 + index * 130, 22),
                }
        ),
    ];

    protected override BaseWidgetFace CreateFace()
    {
        var face = new BannerFace(DailyArt.Banner, "dailylevels.name");
        face.Add([_timerTitle, .. _gifts]);
        return face;
    }

    protected override void Refresh()
    {
        base.Refresh();
        _timerTitle.Object.IsActiveSelf = Caption == null;
        _timerTitle.Set(Feature.CanPlay ? "events.banner.dailylevels.settime2" : "events.banner.dailylevels.settime1");
        foreach (var (gift, task) in _gifts.Zip(Feature.GetTasksRewards()))
            gift.Initialize(task.Reward, task.Completed);
    }
}
