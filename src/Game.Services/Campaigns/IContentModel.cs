using Game.Ports;
using Game.Services.Kestrane;

namespace Game.Services.Campaigns;

/// <summary>A running campaign.</summary>
public interface IContentModel : IHoldable
{
    string ID { get; }
    string Type { get; }
    string Content { get; }
    int Generation { get; }
    int Version { get; }
    ContentStatus Status { get; }

    /// <summary>The campaign as last listed in the manifest.</summary>
    Campaign Campaign { get; }
    Distribution Distribution { get; }

    /// <summary>The seconds until the end of the main phase, never below 0.</summary>
    long Countdown { get; }
    bool IsExpired { get; }

    /// <summary>Whether the downloaded content is kept after completion.</summary>
    bool IsEternal { get; }

    /// <summary>Whether a newer version of the campaign has arrived.</summary>
    bool IsArchaic { get; }

    /// <summary>Whether disposal has finished.</summary>
    bool IsDispose { get; }

    /// <summary>The flags that are currently held.</summary>
    ContentMutex Mutex { get; }
    bool IsActivated { get; }
    bool IsCompleted { get; }

    /// <summary>Set when the model has initialized; cancelled if it is destroyed first.</summary>
    Completion Initiation { get; }

    /// <summary>Set when the campaign completes; cancelled if the model is destroyed first.</summary>
    Completion Completion { get; }

    Task<bool> Initialize();

    /// <summary>Applies the campaign's latest listing. Returns true if that is a newer version to load.</summary>
    bool Validate(Campaign campaign);

    /// <summary>Ends the campaign for good. Only the first call has an effect.</summary>
    void Complete(ContentStatus status);

    /// <summary>Ends the model without completing the campaign, which a later load can continue.</summary>
    void Destroy();

    /// <summary>Drops all holds. Releasing one of them later has no effect.</summary>
    void DropHolds();

    /// <summary>Waits until no hold is left, then releases what the model registered.</summary>
    Task Dispose();
}

/// <summary>Reports a campaign's life cycle. A model destroyed before completion skips COMPLETED.</summary>
public sealed class ContentEvent(string type, IContentModel model) : Event(type)
{
    public const string ACTIVATED = "ContentEvent.ACTIVATED";
    public const string COMPLETED = "ContentEvent.COMPLETED";
    public const string DESTROYED = "ContentEvent.DESTROYED";

    public IContentModel Model => model;
}
