namespace Game.Adverts;

/// <summary>What the analytics need to know about adverts.</summary>
public interface IAdvertStatistics
{
    /// <summary>The interstitials and rewarded adverts watched so far, including one that is just ending.</summary>
    int WatchedCount { get; }

    /// <summary>The item that pays for a rewarded advert.</summary>
    ItemReference Token { get; }
}
