using Newtonsoft.Json;

namespace Game.Economy.WebStore;

/// <summary>Sends the three requests of the web store's protocol, which both providers speak.</summary>
public sealed class WebStoreClient(
    WebStoreProvider provider,
    PurchaseManager store,
    IProfileManager profiles,
    Loop loop
)
{
    /// <summary>The limit for a request with all its attempts.</summary>
    public const int TimeoutSeconds = 30;

    const string Tag = AghanimStoreController.Tag;

    /// <summary>Opens a payment session. Returns it, or <c>null</c> and the reason.</summary>
    internal async Task<(PaymentLinksCreateSessionResponse? Session, PurchaseFailReason Reason)> CreateSession(
        Purchase purchase,
        int storeDiscount,
        CancellationToken ct
    )
    {
        var response = await Send("session", await Describe(purchase, storeDiscount, ct), ct);
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"{Tag} {provider.StoreId} request create session error: {response.Error}\n{response.Text}");
            return (null, PurchaseFailReason.InternetNotReachable);
        }
        try
        {
            var session = Json.Deserialize<PaymentLinksCreateSessionResponse>(response.Text);
            if (session is not { PurchaseId.Length: > 0, Page: not null })
                throw new JsonSerializationException("The reply has no purchaseId or no usable url");

            // The page's address can carry the key to the player's session.
            Log.Warning($"{Tag} Response \n{session.PurchaseId} at {session.Page.Host}");
            return (session, default);
        }
        catch (Exception ex)
        {
            Log.Error($"{Tag} Can't parse {nameof(PaymentLinksCreateSessionResponse)} {ex.Reason()}");
            return (null, PurchaseFailReason.Unknown);
        }
    }

    /// <summary>Returns all of the player's sessions, or <c>null</c> if the request fails.</summary>
    internal async Task<PaymentLinksSessionsResponse?> RequestSessionsStatuses()
    {
        var response = await Send("sessions");
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"{Tag} {provider.StoreId} request sessions error: {response.Error}");
            return null;
        }
        if (ReadSessions(response.Text) is { } sessions)
            return sessions;
        Log.Warning($"{Tag} {provider.StoreId} deserialize sessions error: {response.Text}");
        return null;
    }

    /// <summary>Tells the provider to stop reporting a session, and removes its record if the provider agrees.</summary>
    internal async Task<bool> RequestDischargeSession(string id)
    {
        var response = await Send("session/discharge", new PaymentLinksDischargeRequest(id));
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"{Tag} {provider.StoreId} request discharge session error: {response.Error}");
            return false;
        }
        profiles.Get<PaymentProfile>().CompleteInappPurchase(id);
        return true;
    }

    /// <summary>Rejects an incomplete list, since a session that is not listed counts as failed.</summary>
    static PaymentLinksSessionsResponse? ReadSessions(string text)
    {
        try
        {
            var reply = Json.Deserialize<PaymentLinksSessionsResponse>(text);
            return reply?.Sessions?.TrueForAll(session => session?.TransactionId != null) == true ? reply : null;
        }
        catch (Exception)
        {
            return null;
        }
    }

    async Task<PaymentLinksCreateSessionRequest> Describe(Purchase purchase, int storeDiscount, CancellationToken ct)
    {
        var product = purchase.Product;
        var statistic = purchase.Statistic;
        var attribution = profiles.Get<AdjustProfile>();
        var image = provider.Config.DefaultProductImageUrl;
        return new(
            new(store.GetLocalizedPriceWithDiscount(product, storeDiscount), store.GetIso(product)),
            new(
                product.ID,
                store.GetLocalizationTitle(product),
                store.GetLocalizationDescription(product),
                string.IsNullOrEmpty(image) ? null : image
            ),
            new(
                Device.Platform,
                Email: null,
                profiles.CurrentVersion.ToString(),
                attribution.AdjustID,
                attribution.AdvertID,
                Device.VendorId,
                await Device.GetGoogleAppSetIDAsync(ct)
            ),
            new(
                PurchaseTracker.Cents(product.USD),
                profiles.UserSeed,
                Device.Platform,
                Device.Version,
                statistic?.Screen,
                statistic?.Campaign,
                statistic?.Category,
                statistic?.Segment,
                statistic?.Type,
                statistic?.Item,
                product.Discount,
                product.Evaluate(),
                AnalyticsDeviceInfo.DeviceName,
                AnalyticsDeviceInfo.DeviceModel,
                purchase.Payload
            )
        );
    }

    async Task<Response> Send(string path, object? body = null, CancellationToken ct = default)
    {
        var address = provider.Address
            ?? throw new InvalidOperationException($"{Tag} {provider.ServerId} has no address");
        var request = new Request($"{address.TrimEnd('/')}/{path}?userId={Uri.EscapeDataString(profiles.UserID)}");
        request.ContentType("application/json");

        // The providers expect null members, which the shared settings leave out.
        if (body != null)
            request.Method("POST").Data(Json.Serialize(body, Formatting.None, converters: []));

        using var limit = CancellationTokenSource.CreateLinkedTokenSource(ct);
        var response = request.Execute(ct: limit.Token);
        await Task.WhenAny(response, loop.DelayUnscaled(TimeoutSeconds, limit.Token));
        limit.Cancel();
        return await response;
    }
}
