namespace Game.Offline;

/// <summary>Nobody to compete with.</summary>
[Setup(Grant = [SetupID.Leaderboard])]
public sealed class OfflineLeaderboard : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
