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

    /// <summary>Shows an advert. Cancelled if the game state ends meanwhile.</summary>
    Task<AdvertResult> Watch();

    /// <summary>Returns one line that says whether the placement is ready, and if not, why.</summary>
    string Trace() => ID;

    void OnAdClicked(AdvertData data) { }
    void OnAdDisplayed(AdvertData data) { }
    void OnAdDisplayFailed(AdvertData data) { }
    void OnAdHidden(AdvertData data) { }
    void OnAdReceivedReward(AdvertData data) { }

    /// <summary>May arrive after the advert was closed, and after the placement was disposed.</summary>
    void OnAdRevenuePaid(AdvertData data) { }
    void OnAdReviewCreativeIdGenerated(AdvertData data) { }
}

/// <summary>A placement that pays a reward, whatever type of advert it shows.</summary>
public interface IAdvertPlacementRewarded : IAdvertPlacement;

/// <summary>A placement whose advert is shown through the action queue.</summary>
public interface IAdvertPlacementInterstitial : IAdvertPlacement
{
    QueueAction CreateQueueAction();
}

/// <summary>The registry of live placements.</summary>
public interface IAdvertManager
{
    bool TryGetPlacement(string id, [NotNullWhen(true)] out IAdvertPlacement? placement);

    /// <summary>Finds the placement only if it is of the given kind.</summary>
    bool TryGetPlacement<T>(string id, [NotNullWhen(true)] out T? placement)
        where T : class, IAdvertPlacement
    {
        placement = this.FindPlacement(id) as T;
        return placement != null;
    }
}

public static class AdvertManagerExtensions
{
    /// <summary>Returns the placement, or <c>null</c> if it or the manager does not exist.</summary>
    public static IAdvertPlacement? FindPlacement(this IAdvertManager? adverts, string? id) =>
        id != null && adverts != null && adverts.TryGetPlacement(id, out var placement) ? placement : null;

    /// <summary>Plays an advert, or says that none is ready. Returns whether it was watched to its end.</summary>
    public static async Task<bool> TryWatch(this IAdvertPlacement? placement, NoticeController notices)
    {
        if (placement?.IsReady() == true)
            return await placement.Watch() == AdvertResult.Success;
        notices.Show(new TextNoticeModel(AdvertPlacementView.UnreadyNotice));
        return false;
    }

    /// <summary>Shows the placement's advert if it is ready. A failure is logged and the caller goes on.</summary>
    public static async Task TryShowInterstitial(this IAdvertManager adverts, string id, IActionQueue queue)
    {
        try
        {
            if (adverts.FindPlacement(id) is not { } placement || !placement.IsReady(out var status))
                return;
            if (placement is IAdvertPlacementInterstitial interstitial)
            {
                var action = interstitial.CreateQueueAction();
                queue.Execute(AdvertActionPriorities.Interstitial, action);
                await action.Completion;
                return;
            }
            placement.Display(status);
            await placement.Watch();
        }
        catch (OperationCanceledException) { }
        catch (Exception ex)
        {
            Log.Error($"[Advert] The interstitial {id} failed: {ex.Message}", ex);
        }
    }
}

[ActionPriority]
public static class AdvertActionPriorities
{
    public const string Interstitial = "Interstitial";
}
