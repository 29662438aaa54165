namespace Core.Remote;

public interface IRemoteConfigRepository
{
    /// <summary>Deserialises the server's value. Returns false if it is missing or invalid.</summary>
    bool TryGet<T>(string? key, out T? value);

    T? Get<T>(string? key, T? fallback = default) => TryGet<T>(key, out var value) ? value : fallback;
}
