using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Remote;

/// <summary>Turns the server's parameters into configurations.</summary>
public sealed class RemoteConfigRepository(EventDispatcher dispatcher) : IRemoteConfigRepository
{
    static readonly JsonSerializer Reader = JsonSerializer.Create(Json.SETTINGS);

    [Inject]
    readonly IRemoteParameters _parameters = null!;

    public bool TryGet<T>(string? key, out T? value)
    {
        value = default;
        if (
            string.IsNullOrEmpty(key)
            || !_parameters.TryGetParameter(key, out var token)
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
            JsonFailure.LogRefusal($"[RemoteConfig] {key}", ex);
            return false;
        }
    }

    // Runs first, so that the other handlers of the manifest see the new values.
    [EventHandler(ManifestEventSignal.UPDATE, priority: -1)]
    void OnManifestUpdate() => dispatcher.Dispatch(new SignalEvent(RemoteConfigEvent.UPDATE));
}
