namespace Core.Analytics;

/// <summary>Forwards marketing events to the attribution service, if there is one.</summary>
public interface IAdjustManager
{
    /// <summary>Sends an event if the attribution settings list it.</summary>
    void Track(string name, IReadOnlyDictionary<string, object?>? parameters = null);
}

/// <summary>Forwards marketing events to the outside analytics service, if there is one.</summary>
public interface IFirebaseManager
{
    /// <summary>Sends an event. Only <c>string</c>, <c>double</c> and <c>long</c> values are passed on.</summary>
    void Track(string name, IReadOnlyDictionary<string, object?>? properties = null);
}

/// <summary>An advert that earned money.</summary>
/// <param name="Revenue">In US dollars.</param>
public sealed record AdImpression(string UnitID, string Network, string Format, double Revenue);

/// <summary>Reports the revenue of adverts of every format. Implemented by the advert mediation.</summary>
public interface IAdRevenueSource
{
    event Action<AdImpression>? RevenuePaid;
}
