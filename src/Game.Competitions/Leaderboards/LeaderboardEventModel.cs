using Game.Meta.LiveOps;

namespace Game.Competitions.Leaderboards;

/// <summary>A run that owns a leaderboard, from <see cref="JoinLeaderboard"/> until its disposal.</summary>
public abstract class LeaderboardEventModel : LiveEventModel, ILeaderboardOwner
{
    [Inject]
    readonly LeaderboardFactory _leaderboards = null!;

    public ILeaderboardModel? LeaderboardModel { get; private set; }
    public Leaderboard? Leaderboard => LeaderboardModel?.Leaderboard;
    public abstract ILeaderboardSettings LeaderboardSettings { get; }
    public virtual string PlayerID => Profiles.UserID;
    public long ActivateTimestamp => Record.ActivateTimestamp;
    public IEnumerable<string> Boards => BoardConfigs.Select(board => board.ID);

    string ILeaderboardOwner.Campaign => Campaign.ID;

    [Inject]
    protected IProfileManager Profiles { get; private set; } = null!;

    protected abstract IReadOnlyList<ILeaderboardConfig> BoardConfigs { get; }

    public ILeaderboardConfig? GetConfig(string board) => BoardConfigs.GetBoard(board);

    public ILeaderboardReward? GetReward(string board, int place) => GetConfig(board)?.GetReward(place);

    public int GetPlayerActualScore(string board) => LeaderboardModel?.GetActualScore(board) ?? 0;

    public int GetPlayerVisualScore(string board) => LeaderboardModel?.GetVisualScore(board) ?? 0;

    /// <summary>Returns the current place. A player without one counts as last.</summary>
    public int GetPlayerActualPlace(string board) => OrLast(LeaderboardModel?.GetActualPlace(board), board);

    /// <summary>Returns the place last shown. A player without one counts as last.</summary>
    public int GetPlayerVisualPlace(string board) => OrLast(LeaderboardModel?.GetVisualPlace(board), board);

    [EventHandler(TimeSignalEvent.TIMELAPSE)]
    public void Refresh() => LeaderboardModel?.Refresh(DestroyToken).Forget();

    public virtual void OnRefresh() { }

    public void FlushBoardScore(string board) => LeaderboardModel?.FlushBoardScore(board);

    /// <inheritdoc cref="ILeaderboardModel.FlushLeaderboard"/>
    public void FlushLeaderboard() => LeaderboardModel?.FlushLeaderboard();

    /// <inheritdoc cref="ILeaderboardModel.Cleanup"/>
    public Task CleanupLeaderboard(bool everything) => LeaderboardModel?.Cleanup(everything) ?? Task.CompletedTask;

    /// <summary>Creates the leaderboard's model at once, and completes after its first refresh.</summary>
    protected Task JoinLeaderboard(LeaderboardRecord record)
    {
        LeaderboardModel = _leaderboards.Create(this, record);
        return LeaderboardModel.Initialize(DestroyToken);
    }

    protected void DisposeLeaderboard()
    {
        LeaderboardModel?.Dispose();
        LeaderboardModel = null;
    }

    protected CheatItem ShowBotsCheat(Func<LeaderboardRecord?> record) =>
        CheatItem.Button.Do("Show Bots Data", () =>
            Dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, record()?.DescribeBots(Boards)))
        );

    protected override void OnDispose() => DisposeLeaderboard();

    int OrLast(int? place, string board) =>
        place > 0
            ? place.Value
            : GetConfig(board)?.Size ?? Leaderboard?.GetBoard(board)?.Count ?? Leaderboard.GLOBAL_MAX_PLACE;
}
