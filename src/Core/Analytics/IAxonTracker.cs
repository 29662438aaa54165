namespace Core.Analytics;

/// <summary>Reports events to the advert network. Optional; call it through <see cref="AxonTracking"/>.</summary>
public interface IAxonTracker
{
    /// <summary>Whether the advert network has started.</summary>
    bool IsReady { get; }

    void Track(string name, IReadOnlyDictionary<string, string?>? parameters);

    void ProcessDeepLink(string url);
}
