using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace Game.Services.SaveSync;

/// <summary>The save server's verdict on an uploaded profile.</summary>
sealed record SyncResponse
{
    [JsonProperty("status")]
    public string? Status { get; init; }

    [JsonProperty("saveID")]
    public long? SaveID { get; init; }

    /// <summary>The server's record that matched this device to another save.</summary>
    [JsonProperty("syncServiceId")]
    public string? SyncID { get; init; }

    [JsonProperty("syncServiceName")]
    public string? SyncService { get; init; }

    /// <summary>The offered save, as Base64 of its JSON.</summary>
    [JsonProperty("data")]
    public string? Data { get; init; }

    [JsonProperty("sign")]
    public string? Sign { get; init; }

    /// <summary>When the offered save was written, in Unix seconds.</summary>
    [JsonProperty("timestamp")]
    public long? Timestamp { get; init; }

    [JsonProperty("dataFormatVersion")]
    public long? Version { get; init; }

    /// <summary>Whether the offered save was made from a template rather than by a player.</summary>
    [JsonProperty("fromPrefab")]
    public bool? IsTemplate { get; init; }

    public bool HasValidSignature() =>
        !string.IsNullOrEmpty(Sign)
        && Sign == Request.SignatureOf(Sign[0], string.Create(CultureInfo.InvariantCulture, $"{Status}{SaveID}{Data}"));
}

/// <summary>Builds the save server's requests and reads its replies.</summary>
sealed class VaultrinClient(ServerConfig servers, ProfileManager profiles, IPlatform platform)
{
    /// <summary>The key of the server's address.</summary>
    public const string Vaultrin = "Vaultrin";

    public bool IsAvailable => servers.Has(Vaultrin);

    /// <summary>Returns the ids of the connected accounts by parameter name.</summary>
    public SortedDictionary<string, string> GatherSocialIDs()
    {
        var ids = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var account in profiles.Profile.Find<ISocialProfile>())
            if (account.IsSupported(Device.Platform) && !string.IsNullOrEmpty(account.SocialID))
                ids[$"{account.SocialNetwork}ID"] = account.SocialID;
        return ids;
    }

    /// <summary>Uploads the profile. Returns <c>null</c> if there is no genuine verdict, and logs the reason.</summary>
    public async Task<SyncResponse?> Sync(bool force, CancellationToken ct)
    {
        var attempts = 1;
        var request = Create("POST", "/sync", Ids.Social | Ids.State | Ids.Vendor)
            .OnRetry(_ => attempts++)
            .Parameter("saveID", profiles.SaveID.ToString(CultureInfo.InvariantCulture))
            .Parameter("version", Device.Version)
            .Parameter("force", force ? "true" : "false");
        var pieces = profiles.Profile.ToPieces();
        var digit = SharedRandom.Range(0, 10);
        await platform.Background(() =>
            request.Data(Convert.ToBase64String(Encoding.UTF8.GetBytes(string.Concat(pieces)))).Sign(digit)
        );
        ct.ThrowIfCancellationRequested();

        var response = await request.Execute(ct: ct);
        ct.ThrowIfCancellationRequested();
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"[Vaultrin] Loading failure: {response.Error} (attempts: {attempts})");
            return null;
        }
        if (response.Data.Length == 0)
            return null;

        var (verdict, isGenuine) = await platform.Background(() => Read(response));
        ct.ThrowIfCancellationRequested();
        if (!isGenuine)
            Log.Error(verdict == null ? "[Vaultrin] Unable to parse Response!" : "[Vaultrin] Wrong Signature!");
        return isGenuine ? verdict : null;
    }

    public Task<Response> DeleteAccount() => Send("POST", "/archived/states", Ids.Social | Ids.State | Ids.Vendor);

    public Task<Response> GetState() => Send("GET", "/states/search/ids", Ids.State | Ids.Vendor);

    public Task<Response> DeleteState() => Send("DELETE", "/states/state/ids", Ids.State | Ids.Vendor);

    public Task<Response> GetSynchro() => Send("GET", "/states/synchro/extras", Ids.Social);

    public Task<Response> DeleteSynchro() => Send("DELETE", "/states/synchro/extras", Ids.Social);

    public Task<Response> DeleteRegistration() => Send("DELETE", "/sync", Ids.Social | Ids.Vendor);

    /// <param name="action">"enable" or "disable".</param>
    public Task<Response> ToggleVendor(string action) =>
        Send("POST", $"/vendors/{Uri.EscapeDataString(Device.VendorID)}/{action}", Ids.None);

    static (SyncResponse? Verdict, bool IsGenuine) Read(Response response)
    {
        var verdict = Json.Deserialize<SyncResponse>(response.Text);
        return (verdict, verdict?.HasValidSignature() == true);
    }

    Task<Response> Send(string method, string path, Ids ids) => Create(method, path, ids).Sign().Execute();

    Request Create(string method, string path, Ids ids)
    {
        var request = new Request(servers.Get(Vaultrin) + path).Method(method);
        if (ids.HasFlag(Ids.State))
            request.Parameter("stateID", profiles.UserID);
        if (ids.HasFlag(Ids.Vendor))
            request.Parameter("vendorID", Device.VendorID);
        if (ids.HasFlag(Ids.Social))
            foreach (var (name, id) in GatherSocialIDs())
                request.Parameter(name, id);
        return request;
    }

    /// <summary>The ids that a request carries.</summary>
    [Flags]
    enum Ids
    {
        None = 0,
        State = 1,
        Vendor = 2,
        Social = 4,
    }
}
