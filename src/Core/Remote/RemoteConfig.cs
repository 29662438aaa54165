namespace Core.Remote;

/// <summary>A configuration that the server can replace while the game runs. The record itself is what holds without the server.</summary>
/// <typeparam name="T">The configuration's own class.</typeparam>
public abstract class RemoteConfig<T> : HashObject
    where T : RemoteConfig<T>
{
    T? _remote,
        _update;

    /// <summary>A change waits to be applied.</summary>
    public bool Pending => _remote != _update;

    /// <summary>What holds now.</summary>
    public T Get() => _remote ?? (T)this;

    /// <summary>Offers the server's present value; none means that it has taken its value back.</summary>
    public void Set(T? update)
    {
        if (update?.Hash != _remote?.Hash)
            _update = update;
    }

    public void Apply() => _remote = _update;

    /// <summary>Takes over the server's present value. True when that changed anything.</summary>
    public bool Refresh(IRemoteConfigRepository? repository, string key)
    {
        Set(repository?.Get<T>(key));
        var isChanged = Pending;
        Apply();
        return isChanged;
    }
}

public interface IRemoteConfigSettings
{
    /// <summary>The server's name for it.</summary>
    string Key { get; }
    object Config { get; }
}

/// <summary>One configuration of the game and the key under which the server may replace it.</summary>
public class RemoteConfigSettings<T>(T config, string? key = null) : IRemoteConfigSettings
    where T : RemoteConfig<T>
{
    public virtual string Key => key ?? typeof(T).Name;

    /// <summary>To be read each time: one taken earlier goes stale.</summary>
    public T Config => config.Get();
    object IRemoteConfigSettings.Config => Config;

    /// <summary>To be called at the start and on <see cref="RemoteConfigEvent.UPDATE"/>. True when anything changed.</summary>
    public bool Refresh(IRemoteConfigRepository? repository) => config.Refresh(repository, Key);
}
