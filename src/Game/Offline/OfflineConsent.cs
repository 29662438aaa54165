namespace Game.Offline;

/// <summary>The player has agreed to nothing yet, and nothing asks for it.</summary>
[Setup(Grant = [SetupID.GDPR])]
public sealed class OfflineConsent : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
