namespace Core.Remote;

/// <summary>One configuration of the game and the key under which the server may replace it.</summary>
public class RemoteConfigSettings<T>(T config, string? key = null) : IRemoteConfigSettings
    where T : RemoteConfig<T>
{
    public virtual string Key => key ?? typeof(T).Name;

    /// <summary>The current configuration. Do not cache it: the server can replace it.</summary>
    public T Config => config.Get();
    object IRemoteConfigSettings.Config => Config;

    /// <summary>
    /// Applies the server's value and returns whether it changed. Call at start-up and on <see
    /// cref="RemoteConfigEvent.UPDATE"/>.
    /// </summary>
    public bool Refresh(IRemoteConfigRepository? repository) => config.Refresh(repository, Key);

    /// <summary>Stages the server's value and returns whether it differs from the applied one.</summary>
    public bool Alter(T? update)
    {
        config.Set(update);
        return config.Pending;
    }

    public void Apply() => config.Apply();

    /// <summary>Copies the local configuration to the clipboard in the form of a manifest parameter.</summary>
    public void SerializeSettings() => config.SerializeToClipboard(Key, Newtonsoft.Json.Formatting.Indented);
}
