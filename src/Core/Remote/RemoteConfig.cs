namespace Core.Remote;

/// <summary>
/// A configuration that the server can replace at run time. The instance holds the local values.
/// </summary>
/// <typeparam name="T">The configuration's own class.</typeparam>
public abstract class RemoteConfig<T> : HashObject
    where T : RemoteConfig<T>
{
    T? _remote,
        _update;

    /// <summary>Whether a change is waiting to be applied.</summary>
    public bool Pending => _remote != _update;

    /// <summary>Returns the server's configuration if there is one, otherwise the local one.</summary>
    public T Get() => _remote ?? (T)this;

    /// <summary>Stages the server's value; <c>null</c> reverts to the local one.</summary>
    public void Set(T? update)
    {
        if (update?.Hash != _remote?.Hash)
            _update = update;
    }

    public void Apply() => _remote = _update;

    /// <summary>Applies the server's current value and returns whether anything changed.</summary>
    public bool Refresh(IRemoteConfigRepository? repository, string key) => Replace(repository?.Get<T>(key));

    /// <summary>Applies a value at once and returns whether anything changed. <c>null</c> reverts to the local one.</summary>
    public bool Replace(T? update)
    {
        Set(update);
        var isChanged = Pending;
        Apply();
        return isChanged;
    }
}

public interface IRemoteConfigSettings
{
    /// <summary>The name of the server's parameter.</summary>
    string Key { get; }
    object Config { get; }
}
