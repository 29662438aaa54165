namespace Core.Analytics;

/// <summary>Stores analytics events on disk and sends them at the next start unless cancelled.</summary>
public interface IDeferredAnalyticsManager
{
    void CancelEvent(IDeferredAnalyticsEvent? stored);
    IDeferredAnalyticsEvent StoreEvent(string name, Properties? properties = null);
}

/// <summary>A handle by which a stored event is cancelled.</summary>
public interface IDeferredAnalyticsEvent;
