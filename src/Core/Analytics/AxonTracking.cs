using System.Globalization;

namespace Core.Analytics;

/// <summary>A product in a shop event of the advert network.</summary>
public readonly record struct AxonItem(string ID, double Price, int Quantity);

/// <summary>Formats numbers for the advert network, with at most six decimals.</summary>
static class AxonValue
{
    const string Decimal = "0.######";

    public static string Of(int value) => value.ToString(CultureInfo.InvariantCulture);

    public static string Of(double value) => value.ToString(Decimal, CultureInfo.InvariantCulture);

    public static string Of(float value) => value.ToString(Decimal, CultureInfo.InvariantCulture);
}

/// <summary>Builds the events of the advert network. Every method does nothing if the tracker is <c>null</c>.</summary>
public static class AxonTracking
{
    public const string USD = "USD";

    public static void AppOpened(this IAxonTracker? tracker) => tracker?.Track(AxonEvent.APP_OPEN, null);

    public static void ScreenShown(this IAxonTracker? tracker, string screen) =>
        tracker?.Send(AxonEvent.PAGE_VIEW, ("page", screen));

    public static void LevelStarted(this IAxonTracker? tracker, int level) =>
        tracker?.Send(AxonEvent.LEVEL_START, ("value", AxonValue.Of(level)));

    public static void LevelCompleted(this IAxonTracker? tracker, int level) =>
        tracker?.Send(AxonEvent.LEVEL_COMPLETE, ("value", AxonValue.Of(level)));

    public static void ResourceChanged(
        this IAxonTracker? tracker,
        int amount,
        string resource,
        string? source,
        string? reason
    ) =>
        tracker?.Send(
            AxonEvent.VIRTUAL_RESOURCE_TRANSACTION,
            ("value", AxonValue.Of(amount)),
            ("resource_type", resource),
            ("source", source),
            ("transaction_type", reason)
        );

    public static void EnergyDepleted(this IAxonTracker? tracker, string resource) =>
        tracker?.Send(AxonEvent.ENERGY_DEPLETED, ("resource_type", resource));

    public static void PropUsed(this IAxonTracker? tracker, string? prop) =>
        tracker?.Send(AxonEvent.USE_PROP, ("prop_id", prop));

    public static void TutorialCompleted(this IAxonTracker? tracker) =>
        tracker?.Track(AxonEvent.TUTORIAL_COMPLETE, null);

    public static void ShopOpened(this IAxonTracker? tracker, string? shop, string? segment, string? source) =>
        tracker?.Send(AxonEvent.GAME_SHOP_ENTER, ("shop_id", shop), ("segment", segment), ("source", source));

    /// <summary>Reports the total value of the shown products, unless there are none.</summary>
    public static void ProductsShown(
        this IAxonTracker? tracker,
        string? currency,
        double value,
        IReadOnlyCollection<AxonItem>? items,
        string? offer,
        string? offerType,
        string? segment,
        string? source
    )
    {
        if (items is not { Count: > 0 })
            return;
        tracker?.Send(
            AxonEvent.VIEW_ITEM,
            ("currency", currency),
            ("value", AxonValue.Of(value)),
            ("item_id", offer),
            ("item_type", offerType),
            ("segment", segment),
            ("source", source)
        );
    }

    public static void CheckoutStarted(
        this IAxonTracker? tracker,
        AxonItem item,
        string? currency,
        string? screen,
        string? category
    ) =>
        tracker?.Send(
            AxonEvent.BEGIN_CHECKOUT,
            ("currency", currency),
            ("value", AxonValue.Of(item.Price * item.Quantity)),
            ("item_id", item.ID),
            ("screen", screen),
            ("category", category)
        );

    public static void PurchaseCompleted(
        this IAxonTracker? tracker,
        AxonItem item,
        string? currency,
        string? transactionID,
        string? storeID,
        string? screen,
        string? category
    ) =>
        tracker?.Send(
            AxonEvent.PURCHASE,
            ("currency", currency),
            ("value", AxonValue.Of(item.Price * item.Quantity)),
            ("item_id", item.ID),
            ("transaction_id", transactionID),
            ("shipping", "0"),
            ("tax", "0"),
            ("store_id", storeID),
            ("screen", screen),
            ("category", category)
        );

    public static void RewardedOfferShown(
        this IAxonTracker? tracker,
        string? placement,
        string? segment,
        string? status
    ) =>
        tracker?.Send(
            AxonEvent.REWARDED_AD_OPPORTUNITY,
            ("ad_placement", placement),
            ("segment", segment),
            ("status", status)
        );

    public static void AdShown(
        this IAxonTracker? tracker,
        string? unit,
        string? format,
        string? network,
        string? placement,
        double revenue
    ) => tracker?.Track(AxonEvent.AD_VIEW, Ad(unit, format, network, placement, revenue));

    public static void AdClicked(
        this IAxonTracker? tracker,
        string? unit,
        string? format,
        string? network,
        string? placement,
        double revenue
    ) => tracker?.Track(AxonEvent.AD_CLICKED, Ad(unit, format, network, placement, revenue));

    public static void ReviewSubmitted(this IAxonTracker? tracker, string? source) =>
        tracker?.Send(AxonEvent.PRODUCT_REVIEW, ("source", source));

    public static void GroupJoined(this IAxonTracker? tracker, string? group, string? campaign) =>
        tracker?.Send(AxonEvent.GROUP_JOINED, ("group_id", group), ("campaign", campaign));

    static Dictionary<string, string?> Ad(
        string? unit,
        string? format,
        string? network,
        string? placement,
        double revenue
    )
    {
        var parameters = new Dictionary<string, string?>
        {
            ["ad_unit_id"] = unit,
            ["ad_format"] = format,
            ["ad_network"] = network,
            ["ad_placement"] = placement,
        };
        if (revenue > 0)
            parameters["revenue"] = AxonValue.Of(revenue);
        return parameters;
    }

    static void Send(this IAxonTracker tracker, string name, params (string Key, string? Value)[] parameters) =>
        tracker.Track(name, parameters.ToDictionary());
}
