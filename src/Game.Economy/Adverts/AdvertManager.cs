using System.Diagnostics.CodeAnalysis;
using Game.Adverts;

namespace Game.Economy.Adverts;

/// <summary>Holds the live placements, and turns the provider's loads into events.</summary>
public sealed class AdvertManager(EventDispatcher dispatcher, AdvertTracker tracker) : IAdvertManager
{
    [Inject]
    readonly IAdvertProvider _provider = null!;

    readonly Dictionary<string, IAdvertPlacement> _placements = [];
    readonly Dictionary<string, IAdvertPlacement> _disposedPlacements = [];

    public IEnumerable<IAdvertPlacement> Placements => _placements.Values;

    /// <summary>Adds a placement, replacing an earlier one of the same ID.</summary>
    public void Register(IAdvertPlacement placement) => _placements[placement.ID] = placement;

    /// <summary>Removes a placement unless it was replaced, and keeps it for a late revenue report.</summary>
    public void Unregister(IAdvertPlacement placement)
    {
        _disposedPlacements[placement.ID] = placement;
        if (_placements.GetValueOrDefault(placement.ID) == placement)
            _placements.Remove(placement.ID);
    }

    public bool TryGetPlacement(string? id, [NotNullWhen(true)] out IAdvertPlacement? placement)
    {
        placement = null;
        return !string.IsNullOrEmpty(id) && _placements.TryGetValue(id, out placement);
    }

    /// <summary>Hands out the last unregistered placement of an ID, once.</summary>
    public bool TryTakeDisposedPlacement(string? id, [NotNullWhen(true)] out IAdvertPlacement? placement)
    {
        placement = null;
        return !string.IsNullOrEmpty(id) && _disposedPlacements.Remove(id, out placement);
    }

    [EventHandler(SetupEvent.SUCCESS)]
    void OnSetup(SetupEvent e)
    {
        if (!e.SetupIDs.Contains(SetupID.Advert))
            return;
        _provider.AdvertLoad += OnAdvertLoad;
        _provider.AdvertLoaded += OnAdvertLoaded;
        tracker.Track("advert_initialized");
    }

    void OnAdvertLoad(AdvertData data) => Report("advert_load", AdvertEvent.LOADING, data);

    void OnAdvertLoaded(AdvertData data)
    {
        if (data.Result == AdvertResult.Success)
            Report("advert_load_success", AdvertEvent.LOADING_SUCCESS, data);
        else
            Report("advert_load_failure", AdvertEvent.LOADING_FAILURE, data);
    }

    void Report(string analyticsEvent, string eventType, AdvertData data)
    {
        tracker.Track(analyticsEvent, data);
        dispatcher.Dispatch(new AdvertEvent(eventType, data.Type));
    }
}
