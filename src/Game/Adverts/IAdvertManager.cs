using System.Diagnostics.CodeAnalysis;

namespace Game.Adverts;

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
