using Game.Services.Kestrane;
using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>A running extended campaign.</summary>
public interface IECModel : IContentModel
{
    ECReference Reference { get; }
}

/// <summary>The base of an extended campaign's model.</summary>
public abstract class ECModel<TConfig, TRecord>(Campaign campaign, TConfig config, TRecord record)
    : ContentModel<TConfig, TRecord>(campaign, config, record),
        IECModel
    where TConfig : ECConfig
    where TRecord : ECRecord
{
    [Inject]
    readonly ECTracker _tracker = null!;

    public ECReference Reference => Config.Reference;

    protected override ContentTracker Tracker => _tracker;

    protected override void Log(string message) => Engine.Log.Info($"[EC] {message}");

    protected override void LogWarning(string message) => Engine.Log.Warning($"[EC] {message}");
}

/// <summary>The base of an extended campaign's configuration. Mark it with <see cref="ECSupertypeAttribute"/>.</summary>
public abstract class ECConfig : ContentConfig
{
    /// <summary>The name by which other configurations refer to the campaign. Defaults to the content ID.</summary>
    [JsonProperty("Reference")]
    public ECReference Reference
    {
        get => field ?? new(ContentID);
        init;
    }
}

/// <inheritdoc/>
public sealed class ECSupertypeAttribute(string supertype) : SupertypeAttribute(supertype);

public sealed class ECReference(string? guid) : AssetReference<ECConfig>(guid);
