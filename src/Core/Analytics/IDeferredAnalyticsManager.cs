namespace Core.Analytics;

/// <summary>Keeps events on disk that are told at the next start, unless they are taken back before.</summary>
public interface IDeferredAnalyticsManager
{
    void CancelEvent(IDeferredAnalyticsEvent? stored);
    IDeferredAnalyticsEvent StoreEvent(string name, Properties? properties = null);
}

/// <summary>What was stored, for taking it back.</summary>
public interface IDeferredAnalyticsEvent;
