namespace Game.Competitions.Leaderboards;

/// <summary>A feature that shows the player on one or more boards. Places start at 1; 0 means "not on the board".</summary>
public interface ILeaderboardOwner
{
    /// <summary>The tournament ID that is sent to the service.</summary>
    string Campaign { get; }
    string PlayerID { get; }

    /// <summary>When the event was activated, in Unix seconds.</summary>
    long ActivateTimestamp { get; }
    IEnumerable<string> Boards { get; }

    /// <summary>The length of the event in seconds.</summary>
    long Duration { get; }
    long Countdown { get; }
    bool IsDisposed { get; }
    Leaderboard? Leaderboard { get; }
    ILeaderboardSettings LeaderboardSettings { get; }

    ILeaderboardConfig? GetConfig(string board);
    ILeaderboardReward? GetReward(string board, int place);

    /// <summary>Returns the place that the player was last shown.</summary>
    int GetPlayerVisualPlace(string board);
    int GetPlayerVisualScore(string board);
    int GetPlayerActualPlace(string board);
    int GetPlayerActualScore(string board);

    /// <summary>Called after every successful refresh.</summary>
    void OnRefresh();
}

/// <summary>Keeps one owner's leaderboard up to date. Create it with <see cref="LeaderboardFactory"/>.</summary>
public interface ILeaderboardModel : IDisposable
{
    /// <summary>The snapshot that was last flushed or, before the first flush, the newest one.</summary>
    Leaderboard? Leaderboard { get; }
    bool IsJoined { get; }

    int GetActualPlace(string board);
    int GetActualScore(string board);
    int GetVisualPlace(string board);
    int GetVisualScore(string board);
    void AddActualScore(string board, int score);
    void SetActualScore(string board, int score);

    /// <summary>Marks the player's current place and score as shown.</summary>
    void FlushBoardScore(string board);

    /// <summary>Makes the newest snapshot the shown one. It then stays, through all refreshes, until the next flush.</summary>
    void FlushLeaderboard();

    /// <summary>Refreshes until it succeeds, and then keeps refreshing in the background.</summary>
    Task Initialize(CancellationToken ct);

    /// <summary>Returns whether a new snapshot was taken.</summary>
    Task<bool> Refresh(CancellationToken ct);

    /// <summary>Removes the player from this leaderboard on the service, or from all of them.</summary>
    Task Cleanup(bool everything);

    /// <summary>Returns the sum of the lowest targets, with one term per bot group whatever its size.</summary>
    int GetMinimumPossibleTotalBotsScore(string board);
}

public interface ILeaderboardConfig
{
    /// <summary>The board's name.</summary>
    string ID { get; }

    /// <summary>The number of users to which the board is filled, including the player.</summary>
    int Size { get; }
    bool AddPlayer { get; }
    LeaderboardRealSettings? RealSettings { get; }
    LeaderboardBotsSettings? BotsSettings { get; }
    IReadOnlyList<ILeaderboardReward> Rewards { get; }

    /// <summary>The curves that replace the default ones for this board's bots.</summary>
    BehaviourConfig? Behaviours { get; }

    LeaderboardBotConfig? GetBot(int index);
}

public interface ILeaderboardSettings
{
    /// <summary>Whether the service is used.</summary>
    bool Real { get; }
    bool Bots { get; }

    /// <summary>Whether the world and country tops are fetched.</summary>
    bool GlobalTop { get; }

    /// <summary>The seconds between automatic refreshes.</summary>
    long Refresh { get; }
}

public interface ILeaderboardReward
{
    RangeInt Places { get; }
    AssetReference? IconReference { get; }
    AssetReference? ViewReference { get; }
    Reward? Reward { get; }
}

/// <summary>Fills a leaderboard with bots.</summary>
public interface ILeaderboardMachine
{
    Leaderboard Process(Leaderboard leaderboard, ILeaderboardOwner owner, LeaderboardRecord record);
}
