/*
 * Gives a leaderboard model what it asks of its owner: configuration, settings, identity, timing
 * and a record. The constructor builds the configuration and then has the factory create the model
 * around this same object, so owner and model refer to each other. Questions about place and score
 * go back to the model, while a test moves time by setting the countdown and hears of refreshes
 * through a callback.
 */
using Game.Competitions.Leaderboards;

namespace Game.Testing;

/// <summary>The owner of one simulated board in an event of 1,000 seconds. Every bot aims at the same score.</summary>
public sealed class TestBoardOwner : ILeaderboardOwner
{
    public TestBoardOwner(
        DependencyContainer services,
        int size = 10,
        int target = 1000,
        int step = 10,
        bool addsPlayer = true
    )
    {
        // Assigned before the model is created, because the factory receives this owner and can
        // already read its configuration.
        Config = new LeaderboardConfig
        {
            Size = size,
            NoAddPlayer = !addsPlayer,
            Behaviours = new() { Behaviours = [Curve.Line(0, 1)] },
            BotsSettings = new()
            {
                UniqueAvatars = true,
                Bots =
                [
                    new()
                    {
                        Amount = 3,
                        Target = new(target, target),
                        Step = step,
                    },
                ],
            },
        };
        Model = services.Get<LeaderboardFactory>().Create(this, Record);
    }

    public ILeaderboardConfig Config { get; }
    public LeaderboardRecord Record { get; } = new();
    public ILeaderboardModel Model { get; }
    public Action? Refreshed { get; set; }

    public string Campaign => "cup";
    public string PlayerID => "me";
    public long ActivateTimestamp => 1;
    public IEnumerable<string> Boards => [Leaderboard.BOARD];
    public long Duration { get; set; } = 1000;
    public long Countdown { get; set; } = 1000;
    public bool IsDisposed => false;
    public Leaderboard? Leaderboard => Model.Leaderboard;
    /// <summary>
    /// An object initializer replaces this only after the constructor has run, so the model is
    /// created while the default is still in place.
    /// </summary>
    public ILeaderboardSettings LeaderboardSettings { get; init; } =
        new LeaderboardSettings { Bots = true, Refresh = 1 };

    public ILeaderboardConfig? GetConfig(string board) => Config;

    public ILeaderboardReward? GetReward(string board, int place) => null;

    public int GetPlayerVisualPlace(string board) => Model.GetVisualPlace(board);

    public int GetPlayerVisualScore(string board) => Model.GetVisualScore(board);

    public int GetPlayerActualPlace(string board) => Model.GetActualPlace(board);

    public int GetPlayerActualScore(string board) => Model.GetActualScore(board);

    /// <summary>
    /// Without a callback a refresh does nothing.
    /// </summary>
    public void OnRefresh() => Refreshed?.Invoke();
}
