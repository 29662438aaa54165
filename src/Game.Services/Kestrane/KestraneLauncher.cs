using Game.Services.Campaigns;

namespace Game.Services.Kestrane;

/// <summary>Marks a class that is created at start-up to trigger manifest loads from its event handlers.</summary>
interface IKestraneLauncher;

/// <summary>Reloads the manifest when a campaign completes, so that its successor arrives at once.</summary>
sealed class KestraneLauncher(KestraneManager manager) : IKestraneLauncher
{
    [EventHandler(ContentEvent.COMPLETED)]
    public void ForcePush() => manager.ForcePush();
}
