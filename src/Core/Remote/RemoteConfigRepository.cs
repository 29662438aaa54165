using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Remote;

public interface IRemoteConfigRepository
{
    /// <summary>Deserialises the server's value. Returns false if it is missing or invalid.</summary>
    bool TryGet<T>(string? key, out T? value);

    T? Get<T>(string? key, T? fallback = default) => TryGet<T>(key, out var value) ? value : fallback;
}

/// <summary>Raised when the server's values may have changed.</summary>
public static class RemoteConfigEvent
{
    public const string UPDATE = "RemoteConfigEvent.UPDATE";
}

/// <summary>Turns the server's parameters into configurations.</summary>
public sealed class RemoteConfigRepository(IRemoteParameters parameters, EventDispatcher dispatcher)
    : IRemoteConfigRepository
{
    static readonly JsonSerializer Reader = JsonSerializer.Create(Json.SETTINGS);

    public bool TryGet<T>(string? key, out T? value)
    {
        value = default;
        if (
            string.IsNullOrEmpty(key)
            || !parameters.TryGetParameter(key, out var token)
            || token is not (JValue or JObject)
        )
            return false;
        try
        {
            value =
                token is JObject node && JsonPolymorph.Deserialize<T>(node, Reader) is { } known
                    ? known
                    : token.ToObject<T>(Reader);
            return true;
        }
        catch (Exception ex)
        {
            Log.Error($"[RemoteConfig] {key}: {ex.Message}", ex);
            return false;
        }
    }

    [EventHandler("ManifestEventSignal.UPDATE")]
    void OnManifestUpdate() => dispatcher.Dispatch(new SignalEvent(RemoteConfigEvent.UPDATE));
}
