namespace Kernel.Configs;

/// <summary>Keeps the balance up to date with the server.</summary>
public sealed class BalanceConfigRemoteConfigAlterer(BalanceConfig config, IRemoteConfigRepository repository)
{
    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate() => config.Alter(repository);
}
