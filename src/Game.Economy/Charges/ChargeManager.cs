using System.Text;

namespace Game.Economy.Charges;

/// <summary>
/// Polls the charges server, applies what is new, and reports it back. A charge's ID is saved with its grant before the
/// server hears of it, and a list is never requested while a report is under way, so each charge is paid once.
/// </summary>
[Setup(Grant = [SetupID.Ostrel], Dependency = [SetupID.Manifest])]
sealed class ChargeManager(IProfileManager profiles, ServerConfig servers, List<IChargeProcessor> processors, Loop loop)
    : ISetupable,
        ICheatProvider,
        IDisposable
{
    /// <summary>The least milliseconds between two loads that are not forced.</summary>
    public const long TIMEOUT = 300_000;

    const float StartSeconds = 5,
        PollSeconds = 600;
    const int RequestSeconds = 30;

    readonly CancellationTokenSource _lifetime = new();

    /// <summary>Cancels the one push that waits for <see cref="TIMEOUT"/> to pass.</summary>
    CancellationTokenSource? _cancellation;

    /// <summary>When the last load started, in Unix milliseconds. 0 lets the next push load at once.</summary>
    long _update;

    bool _active,
        _loading;

    public int Priority => 20;

    public IEnumerable<CheatList> Cheats =>
        servers.Has(Server.Charger)
            ? [new("Develop", 0, CheatItem.Button.Do("Update Charges", ForcePush, CheatAction.Hide))]
            : [];

    ChargeProfile Profile => profiles.Get<ChargeProfile>();

    public async Task<bool> Setup()
    {
        if (!servers.Has(Server.Charger))
            return false;
        await loop.DelayUnscaled(StartSeconds);
        if (!_active)
        {
            _active = true;
            Observe().Forget();
        }
        return true;
    }

    [EventHandler(ApplicationEventSignal.RESUME)]
    public void ForcePush()
    {
        _update = 0;
        Push();
    }

    public void Push()
    {
        var wait = TIMEOUT + _update - TimeMachine.NowUnixMilliseconds();
        if (_update == 0 || wait < 0)
            Load().Forget();
        else if (_cancellation == null)
            LoadAfter(Math.Min(wait, TIMEOUT) / 1000f).Forget();
    }

    public void Dispose() => _lifetime.Cancel();

    static List<Charge?> Decode(string body) =>
        Json.Deserialize<List<Charge?>>(
            Encoding.UTF8.GetString(Convert.FromBase64String((string?)Json.Parse(body)["data"] ?? ""))
        ) ?? [];

    async Task Observe()
    {
        while (true)
        {
            Push();
            await loop.DelayUnscaled(PollSeconds, _lifetime.Token);
        }
    }

    async Task LoadAfter(float seconds)
    {
        _cancellation = new();
        await loop.DelayUnscaled(seconds, _cancellation.Token);
        _cancellation = null;
        await Load();
    }

    async Task Load()
    {
        if (_loading || !_active || !profiles.IsActive || !Device.IsNetworkReachable)
            return;
        _loading = true;
        _update = TimeMachine.NowUnixMilliseconds();
        try
        {
            var userID = profiles.UserID;
            var response = await Send(
                CreateRequest("charges").Parameter("stateID", userID).Parameter("vendorID", Device.VendorID)
            );
            if (response.Result != RequestResult.Success)
                Log.Info($"[Charger] loading failure: {response.Error}");
            else if (profiles.IsActive && profiles.UserID == userID)
            {
                OnLoadingSuccess(response.Text);
                await Discharge();
            }
        }
        finally
        {
            _loading = false;
            _cancellation?.Cancel();
            _cancellation = null;
        }
    }

    void OnLoadingSuccess(string body)
    {
        Log.Info($"[Charger] Loading success: {body}");
        if (body.Length == 0)
            return;
        try
        {
            var fresh = Decode(body).OfType<Charge>().Where(IsNew).DistinctBy(charge => charge.ID);
            foreach (
                var group in fresh.GroupBy(charge => processors.Find(known => known.GetType() == charge.Data!.Type))
            )
            foreach (var charge in group.Key?.Process([.. group]) ?? [])
                Profile.Add(charge.ID);
        }
        catch (Exception ex)
        {
            JsonFailure.LogRefusal("[Charger] The answer cannot be processed", ex);
        }
    }

    bool IsNew(Charge charge)
    {
        if (charge.ID.Length == 0)
            Log.Warning($"[Charger] A charge of type {charge.Type} is skipped: it has no ID");
        return charge is { ID.Length: > 0, Data: not null } && !Profile.Charges.Contains(charge.ID);
    }

    async Task Discharge()
    {
        if (Profile.Charges.Count == 0 || !profiles.Save())
            return;
        var response = await Send(
            CreateRequest("charges/discharge").Method("POST").Parameter("charges", string.Join(',', Profile.Charges))
        );
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"[Charger] discharge error: {response.Error}");
            return;
        }
        Log.Info($"[Charger] discharge success: {response.Text}");
        foreach (var id in response.Text.Split(',', StringSplitOptions.RemoveEmptyEntries))
            Profile.Remove(id);
    }

    Request CreateRequest(string path) => new Request($"{servers.Get(Server.Charger)}/{path}").Timeout(RequestSeconds);

    async Task<Response> Send(Request request)
    {
        var response = await request.Execute(ct: _lifetime.Token);
        _lifetime.Token.ThrowIfCancellationRequested();
        return response;
    }
}

static class ChargerInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindAll<IChargeProcessor>();
        project.BindSetup<ChargeManager>();
    }
}
