namespace Game.Offline;

/// <summary>Every player plays the game as it was built.</summary>
[Setup(Grant = [SetupID.Experience])]
public sealed class OfflineExperience : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
