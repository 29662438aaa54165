using System.Diagnostics.CodeAnalysis;

namespace Game.Adverts;

public enum AdvertType
{
    Rewarded = 0,
    Interstitial = 1,
    Banner = 2,
}

/// <summary>Whether a placement can show an advert, and if not, why.</summary>
public enum AdvertStatus
{
    Unknown = 0,

    /// <summary>An advert of this placement is playing.</summary>
    Progress = 1,
    Disabled = 2,
    Offline = 3,

    /// <summary>An interval holds the placement back.</summary>
    Timeout = 4,

    /// <summary>A token pays for the reward, so no advert is shown.</summary>
    Instant = 5,
    Unready = 6,
    Ready = 7,
}

public enum AdvertResult
{
    Unknown = 0,
    Success = 1,
    Failure = 2,
    Dismiss = 3,
}

/// <summary>A named place in the game that shows adverts.</summary>
public interface IAdvertPlacement
{
    string ID { get; }

    /// <summary>The seconds for which an interval still holds the placement back.</summary>
    long Timeout { get; }

    bool IsReady() => IsReady(out _);
    bool IsReady(out AdvertStatus status);

    /// <summary>Reports that the advert was offered to the player.</summary>
    void Display(AdvertStatus status);

    Task<AdvertResult> Watch();
}

/// <summary>A placement that pays a reward, whatever type of advert it shows.</summary>
public interface IAdvertPlacementRewarded : IAdvertPlacement;

/// <summary>A placement whose advert is shown through the action queue.</summary>
public interface IInterstitialPlacement : IAdvertPlacement
{
    QueueAction CreateQueueAction();
}

/// <summary>The registry of live placements. Inject it as optional.</summary>
public interface IAdvertManager
{
    bool TryGetPlacement(string id, [NotNullWhen(true)] out IAdvertPlacement? placement);
}

public static class AdvertManagerExtensions
{
    /// <summary>Returns the placement, or <c>null</c> if it or the manager does not exist.</summary>
    public static IAdvertPlacement? FindPlacement(this IAdvertManager? adverts, string? id) =>
        id != null && adverts != null && adverts.TryGetPlacement(id, out var placement) ? placement : null;
}
