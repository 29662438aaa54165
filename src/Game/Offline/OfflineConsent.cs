namespace Game.Offline;

/// <summary>Grants the consent step without asking, since no data is sent.</summary>
[Setup(Grant = [SetupID.GDPR])]
public sealed class OfflineConsent : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
