using Game.Services.Kestrane;
using Newtonsoft.Json;

namespace Game.Services.Campaigns;

/// <summary>A running loadable campaign.</summary>
public interface ILCModel : IContentModel, IInjectionProvider
{
    LCReference Reference { get; }
}

/// <summary>The base of a loadable campaign's model.</summary>
public abstract class LCModel<TConfig, TRecord>(Campaign campaign, TConfig config, TRecord record)
    : ContentModel<TConfig, TRecord>(campaign, config, record),
        ILCModel
    where TConfig : LCConfig
    where TRecord : LCRecord
{
    [Inject]
    readonly LCTracker _tracker = null!;

    public LCReference Reference => Config.Reference;

    protected override ContentTracker Tracker => _tracker;

    /// <summary>Returns the modules that the campaign adds to a screen.</summary>
    public virtual IEnumerable<IUIModuleInjection> GetInjections(string context) => [];

    protected override void Log(string message) => Engine.Log.Info($"[LC] {message}");

    protected override void LogWarning(string message) => Engine.Log.Warning($"[LC] {message}");
}

/// <summary>The base of a loadable campaign's configuration. Mark it with <see cref="LCSupertypeAttribute"/>.</summary>
public abstract class LCConfig : ContentConfig
{
    /// <summary>The name by which requirements refer to the campaign. Defaults to the content ID.</summary>
    [JsonProperty("Reference")]
    public LCReference Reference
    {
        get => field ?? new(ContentID);
        init;
    }
}

public sealed class LCReference(string? guid) : AssetReference<LCConfig>(guid);
