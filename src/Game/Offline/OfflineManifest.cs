namespace Game.Offline;

/// <summary>Grants the manifest step when there is no campaign server.</summary>
[Setup(Grant = [SetupID.Manifest])]
public sealed class OfflineManifest : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
