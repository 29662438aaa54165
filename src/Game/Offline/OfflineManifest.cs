namespace Game.Offline;

/// <summary>There are no campaigns from the server.</summary>
[Setup(Grant = [SetupID.Manifest])]
public sealed class OfflineManifest : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
