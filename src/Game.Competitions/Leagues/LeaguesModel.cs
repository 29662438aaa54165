using Game.Competitions.Leaderboards;
using Game.Competitions.Tournaments;
using Game.Meta.LiveOps;

namespace Game.Competitions.Leagues;

static class LeaguesEvent
{
    /// <summary>Whether the tops have news may have changed.</summary>
    public const string NOTIFICATION_UPDATE = "LeaguesEvent.NOTIFICATION_UPDATE";
}

[ActionPriority]
static class LeaguesActionPriorities
{
    public const string LeaguesUpdate = "LeaguesUpdate";
    public const string LeaguesResult = "LeaguesResult";
}

/// <summary>One season. The final place on the board moves the player a league up or down.</summary>
sealed partial class LeaguesModel(LeaguesConfig config, TournamentRecord record) : TournamentModel(config, record)
{
    /// <summary>The anchor at which a better place is announced.</summary>
    public const string Anchor = "leagues";

    const int RememberedPlaces = 20,
        WatchedPlaces = 10;

    [Inject]
    readonly LeaguesManager _manager = null!;

    [Inject]
    readonly IProgressionManager _progression = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    public LeaguesBalance Balance => (LeaguesBalance)Config.Balance;
    public LeaguesVisual Visual => (LeaguesVisual)Config.Visual;
    public LeaguesData Data => Record.GetData<LeaguesData>();
    public LeaguesProfile Profile => Profiles.Get<LeaguesProfile>();
    public int CurrentLeague => Profile.CurrentLeague;
    public int MaximumLeague => Profile.MaximumLeague;

    /// <summary>The league in which this season is played.</summary>
    public int ActualLeague { get; private set; } = -1;

    public override bool CanShow => Status < LiveEventStatus.Result && Leaderboard != null;

    /// <summary>Returns a league's name in analytics.</summary>
    public static string GetLeaguesName(int league) =>
        league switch
        {
            2 => "Silver",
            3 => "Gold",
            4 => "Platinum",
            5 => "Legendary",
            _ => "Bronze",
        };

    public override void AddScore(int score, string? payload, string? source)
    {
        UpdateGlobalTopScore();
        base.AddScore(score, payload, source);
    }

    public override void SetScore(int score, string? payload, string? source)
    {
        UpdateGlobalTopScore();
        base.SetScore(score, payload, source);
    }

    public override void OnRefresh()
    {
        if (IsDisposed || OpenWindow != null)
            return;
        FlushLeaderboard();
        NotifyUpdate();
    }

    public IReadOnlyDictionary<string, int>? GetLastSeenPositions(string board) => Profile.GetLastSeenPositions(board);

    /// <summary>Remembers the first places of a top as seen, and turns its news dot off for a while.</summary>
    public void SaveLastSeenPositions(string board)
    {
        if (Leaderboard?.GetBoard(board) is not { } top)
            return;
        Profile.SaveLastSeenPositions(board, PlacesOf(top, RememberedPlaces).ToDictionary());
        Profile.SetNotificationCooldown(board, Now + Visual.UpdateNotification);
        NotifyUpdate();
    }

    public bool IsNeedShowNotification() =>
        IsNeedShowNotification(Leaderboard.COUNTRY_TOP) || IsNeedShowNotification(Leaderboard.GLOBAL_TOP);

    /// <summary>Returns whether the first places of a top have changed since the player last looked.</summary>
    public bool IsNeedShowNotification(string board)
    {
        if (Leaderboard?.GetBoard(board) is not { } top || Now < Profile.GetCooldownEndTimestamp(board))
            return false;
        var seen = GetLastSeenPositions(board);
        return PlacesOf(top, WatchedPlaces).Any(entry => seen?.GetValueOrDefault(entry.User) != entry.Place);
    }

    public override IEnumerable<CheatItem> BuildCheats()
    {
        if (Status == LiveEventStatus.Unknown)
            return [];
        var maximum = new CheatItem.IncrementInt(MaximumLeague, value => Profile.MaximumLeague = Clamp(value), 1);
        return
        [
            .. base.BuildCheats(),
            new CheatItem.Text("Current League"),
            new CheatItem.IncrementInt(CurrentLeague, MoveTo, 1),
            new CheatItem.Text("Maximum League"),
            maximum,
        ];

        int MoveTo(int league)
        {
            if (Clamp(league) == CurrentLeague)
                return CurrentLeague;
            ActualLeague = Profile.CurrentLeague = Clamp(league);
            Rejoin();
            maximum.Value = MaximumLeague;
            return CurrentLeague;
        }
    }

    protected override bool OnInitialize()
    {
        // The segment depends on the league, which the last season's result may still change.
        if (!IsStarted && _manager.HasUnsettledSeason || !base.OnInitialize())
            return false;
        ActualLeague = Data.Outcome?.League ?? CurrentLeague;
        return true;
    }

    protected override void OnInitiate()
    {
        TrackLeague("tournament_league_initiate");
        base.OnInitiate();
    }

    protected override void OnRun()
    {
        base.OnRun();
        UpdateGlobalTopScore();
    }

    protected override void OnComplete()
    {
        NotifyUpdate();
        base.OnComplete();
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _manager.ProduceNextSeason().Forget();
    }

    protected override void OnStateChanged(Type state)
    {
        if (IsActive && state.Name == Visual.UpdateState)
        {
            DisplayUpdate();
            UpdateGlobalTopScore();
            if (Device.IsNetworkReachable)
                Refresh();
        }
        NotifyUpdate();
    }

    static IEnumerable<(string User, int Place)> PlacesOf(Board board, int count) =>
        board.Take(count).Select((entry, index) => (entry.Key, index + 1));

    int Clamp(int league) => Math.Clamp(league, 1, Balance.Leagues.Count);

    void NotifyUpdate() => Dispatcher.Dispatch(new SignalEvent(LeaguesEvent.NOTIFICATION_UPDATE));

    /// <summary>The tops rank players by the levels that they have won.</summary>
    void UpdateGlobalTopScore()
    {
        LeaderboardModel?.SetActualScore(Leaderboard.COUNTRY_TOP, _progression.GlobalLevelID);
        LeaderboardModel?.SetActualScore(Leaderboard.GLOBAL_TOP, _progression.GlobalLevelID);
    }

    void DisplayUpdate()
    {
        var now = TimeMachine.NowSeconds();
        var place = GetPlayerActualPlace(Board);
        if (now < Data.UpdateTooltipTimestamp + Visual.UpdateDelay || place >= GetPlayerVisualPlace(Board))
            return;
        Data.UpdateTooltipTimestamp = now;
        Enqueue(LeaguesActionPriorities.LeaguesUpdate, _ =>
            {
                if (!AnchorManager.TryGetAnchor(Anchor, out var anchor))
                    throw new OperationCanceledException();
                _tooltips.Show(
                    new TooltipModel(new(anchor, TooltipPosition.Above)).AddContent(
                        new TooltipContentLeaguesUpdateInjection(place)
                    )
                );
                return Task.CompletedTask;
            })
            .Forget();
    }

    void TrackLeague(string name, string? result = null, string? payload = null)
    {
        var properties = DescribeGroup();
        properties.Add("league", GetLeaguesName(ActualLeague));
        properties.Add("result", result);
        properties.Add("payload", payload);
        Analytics.LogEvent(name, properties);
    }
}
