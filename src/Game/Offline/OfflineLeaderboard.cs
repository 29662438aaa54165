namespace Game.Offline;

/// <summary>Grants the leaderboard step when there is no leaderboard service.</summary>
[Setup(Grant = [SetupID.Leaderboard])]
public sealed class OfflineLeaderboard : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
