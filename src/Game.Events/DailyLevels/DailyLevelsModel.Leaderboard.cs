using Game.Competitions.Leaderboards;

namespace Game.Events.DailyLevels;

// The day's board. It is built on the device, and a score is a time in seconds.
sealed partial class DailyLevelsModel : ILeaderboardOwner
{
    public const string Board = Leaderboard.BOARD;

    [Inject]
    readonly LeaderboardFactory _factory = null!;

    [Inject]
    readonly IProfileManager _profiles = null!;

    ILeaderboardModel? _leaderboard;

    /// <summary>Whether the player has yet to look at the board.</summary>
    bool _notifyOnStart;

    public Leaderboard? Leaderboard => _leaderboard?.Leaderboard;
    public string PlayerID => record.LeaderboardRecord?.PlayerID is { Length: > 0 } id ? id : _profiles.UserID;
    public IEnumerable<string> Boards => config.Balance.Boards.Select(board => board.ID);
    public ILeaderboardSettings LeaderboardSettings => config.Balance.LeaderboardSettings;
    public int PlayerActualPlace => _leaderboard?.GetActualPlace(Board) ?? 0;
    public int PlayerActualScore => GetPlayerActualScore(Board);
    string ILeaderboardOwner.Campaign => ID;

    public ILeaderboardConfig? GetConfig(string board) => config.Balance.Boards.GetBoard(board);

    public ILeaderboardReward? GetReward(string board, int place) => GetConfig(board)?.GetReward(place);

    public int GetPlayerActualPlace(string board) => PlaceOrLast(_leaderboard?.GetActualPlace(board), board);

    public int GetPlayerVisualPlace(string board) => PlaceOrLast(_leaderboard?.GetVisualPlace(board), board);

    public int GetPlayerActualScore(string board) => _leaderboard?.GetActualScore(board) ?? 0;

    public int GetPlayerVisualScore(string board) => _leaderboard?.GetVisualScore(board) ?? 0;

    public void OnRefresh()
    {
        if (_notifyOnStart || GetPlayerActualPlace(Board) != GetPlayerVisualPlace(Board))
            SetBadge(true);
    }

    /// <summary>Marks the player's place and time as seen.</summary>
    public void FlushBoardScore()
    {
        _notifyOnStart = false;
        SetBadge(false);
        _leaderboard?.FlushBoardScore(Board);
    }

    public int SetScore(int score)
    {
        if (IsDisposed)
            return 0;
        _leaderboard?.SetActualScore(Board, Math.Max(0, score));
        Refresh();
        return PlayerActualScore;
    }

    protected override void OnRun() => StartLeaderboard();

    protected override void OnDispose()
    {
        _leaderboard?.Dispose();
        _leaderboard = null;
    }

    protected override IEnumerable<CheatItem> BuildModeCheats() =>
        [
            new CheatItem.Text($"Score (level time: {CurrentLevel.Time})"),
            new CheatItem.IncrementInt(PlayerActualScore, SetScore, 1, 10),
            new CheatItem.Text("Place"),
            new CheatItem.IncrementInt(PlayerActualPlace, MoveToPlace, 1, 5),
            CheatItem.Button.Do("Refresh", Refresh),
            CheatItem.Button.Do("Show Bots Data", () =>
                Dispatcher.Dispatch(
                    new CheatEvent(CheatEvent.SHOW_INFO, record.LeaderboardRecord?.DescribeBots(Boards, ""))
                )
            ),
            CheatItem.Button.Do("Show Lose Window", () => ShowLoseWindow().Forget(), CheatAction.Hide),
            CheatItem.Button.Do("Show Results", PreviewResult, CheatAction.Hide),
        ];

    int PlaceOrLast(int? place, string board) => place > 0 ? place.Value : GetConfig(board)?.Size ?? 0;

    void StartLeaderboard()
    {
        _leaderboard?.Dispose();
        record.LeaderboardRecord ??= new();
        var machine = (ILeaderboardMachine)Services.Create(typeof(DailyLevelsLeaderboardMachine), this);
        _leaderboard = _factory.Create(this, record.LeaderboardRecord, machine);
        _notifyOnStart = true;
        Initialize(_leaderboard).Forget();

        async Task Initialize(ILeaderboardModel leaderboard)
        {
            await leaderboard.Initialize(DestroyToken);
            leaderboard.FlushBoardScore(Board);
        }
    }

    /// <summary>Makes the current standings final. Returns <c>false</c> if there are none.</summary>
    async Task<bool> FreezeLeaderboard()
    {
        if (_leaderboard is not { } leaderboard || !await leaderboard.Refresh(DestroyToken))
            return false;
        leaderboard.FlushLeaderboard();
        leaderboard.FlushBoardScore(Board);
        return true;
    }

    [EventHandler(TimeSignalEvent.TIMELAPSE)]
    void Refresh() => _leaderboard?.Refresh(DestroyToken).Forget();

    int MoveToPlace(int place)
    {
        var rivals = LeaderboardUser.Of(this, Board).Select(entry => entry.User).Where(user => !user.IsPlayer);
        if (rivals.FirstOrDefault(user => user.Place >= place) is { } rival)
            SetScore(rival.Score + (PlayerActualPlace < place ? 1 : -1));
        return PlayerActualPlace;
    }

    void PreviewResult()
    {
        var result = CalculateReward(PlayerActualPlace, out var reward);
        if (reward == null)
            ShowLoseWindow().Forget();
        else
            Windows.Show(CreateResultScreen(result, reward));
    }
}
