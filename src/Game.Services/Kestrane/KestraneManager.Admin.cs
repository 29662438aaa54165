using Game.Services.Admin;

namespace Game.Services.Kestrane;

// The admin panel's controls and requests.
public sealed partial class KestraneManager : ICheatProvider
{
    const string NoAddress = "The manifest service has no address";

    List<string>? _environments = [];
    List<ABTest>? _adminABTests;

    public int Priority => 2;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Kestrane",
                450,
                BuildEnvironment(),
                new CheatItem.Dropdown(_environments ?? [], Environment, ChooseEnvironment).SetTitle("Environment"),
                new CheatItem.Checkbox("Use Client Time as Server Time", Timewarp == bool.TrueString, SetTimewarp),
                BuildRequests("Campaign", InspectCampaigns, CleanupCampaigns),
                BuildRequests("AB Test", InspectABTests, CleanupABTests),
                BuildABTests()
            ),
        ];

    bool CanAdminister =>
        Constants.Admin
        && Device.IsNetworkReachable
        && serverConfig.Environment != ServerEnvironment.Production
        && serverConfig.Has(Server.Kestrane);

    /// <summary>Fetches the names of the service's environments. Does nothing in production.</summary>
    public async Task Prepare()
    {
        if (!CanAdminister)
            return;
        var response = await new Request($"{serverConfig.Get(Server.Kestrane)}/environments").Execute();
        if (response.Result != RequestResult.Success)
        {
            Log.Warning($"[Kestrane] Prepare failure: {response.Uri} - {response.Error}");
            return;
        }
        _environments = Json.Deserialize<List<string>>(response.Text);
        var names = _environments == null ? "NO environments found!" : string.Join(", ", _environments);
        Log.Info($"[Kestrane] Prepare success: {names}");
    }

    /// <summary>Fetches the AB tests that can be enforced. Does nothing in production.</summary>
    public async Task Collect()
    {
        if (!CanAdminister)
            return;
        var response = await Post("/abtest/collect", TimedBody());
        if (Report(response, "AB Test Collect"))
            _adminABTests = Json.Deserialize<List<ABTest>>(response!.Text);
    }

    /// <summary>Moves the player into a cohort of an AB test.</summary>
    public async Task<bool> Enforce(string id, string cohort) =>
        Report(
            await Post("/abtest/enforce", TimedBody(("ab_test", id), ("cohort", cohort))),
            $"AB Test Enforce {id}:{cohort}"
        );

    /// <summary>Returns the service's explanation of the player's campaigns, or the error.</summary>
    public Task<string> InspectCampaigns() => Inspect("/inspect", "Campaign Inspect");

    /// <summary>Returns the service's explanation of the player's AB tests, or the error.</summary>
    public Task<string> InspectABTests() => Inspect("/abtest/inspect", "AB Test Inspect");

    /// <summary>Returns both inspections as one report.</summary>
    public async Task<string> Inspect() =>
        $"Environment: {Environment}\nUseClientTimeAsServer: {Timewarp}"
        + $"\n\nCampaign Inspect:\n{await InspectCampaigns()}\n\nAB Test Inspect:\n{await InspectABTests()}";

    public CheatItem BuildEnvironment() => EnvironmentCheatProvider.CreateSwitch(serverConfig);

    public IEnumerable<CheatItem> BuildControls(string? id)
    {
        if (_adminABTests?.Find(other => other != null && other.ID == id) is not { } test)
            yield break;
        yield return new CheatItem.Text(test.Cohort ?? "NOT SET").SetTitle("Cohort");
        if (test.Cohorts == null)
            yield break;
        var cohort = new CheatItem.Dropdown(test.Cohorts, test.Cohort ?? "", chosen => chosen);
        yield return cohort;
        yield return test.Status switch
        {
            KestraneStatus.ACTIVE when Manifest.GetABTests().All(other => other.ID != id) => new CheatItem.Text(
                "!UNAVAILABLE"
            ),
            KestraneStatus.ACTIVE or KestraneStatus.HIDDEN or KestraneStatus.SUSPENDED => Button(
                "Enforce",
                CheatAction.Hide,
                () => EnforceAndReload(test.ID, cohort.Value)
            ),
            _ => new CheatItem.Text($"!{test.Status}"),
        };
    }

    static CheatItem.Button Button(string label, CheatAction after, Func<Task> action) => new(label, () =>
        {
            action().Forget();
            return after;
        });

    CheatItem BuildRequests(string title, Func<Task<string>> inspect, Func<Task<bool>> cleanup) =>
        new CheatItem.GroupH(
            Button("Inspect", CheatAction.None, () => ShowInspection(inspect)),
            Button("Refresh", CheatAction.Hide, () => Task.WhenAll(Prepare(), Collect(), Load())),
            Button("Cleanup", CheatAction.Hide, cleanup)
        ).SetTitle(title);

    CheatItem.GroupV BuildABTests()
    {
        var ids = (_adminABTests ?? []).OfType<ABTest>().Select(test => test.ID).ToList();
        var controls = new CheatItem.Container(BuildControls(ids.FirstOrDefault()));
        var choice = new CheatItem.Dropdown(ids, ids.FirstOrDefault("EMPTY!"), id =>
        {
            controls.Update(BuildControls(id));
            return id;
        });
        return new(choice, controls);
    }

    async Task<string> Inspect(string path, string action)
    {
        var response = await Post(path, PlayerBody());
        return Report(response, action) ? response!.Text : response?.Error ?? NoAddress;
    }

    async Task ShowInspection(Func<Task<string>> inspect)
    {
        dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, "Loading..."));
        dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, await inspect()));
    }

    async Task EnforceAndReload(string id, string cohort)
    {
        await Enforce(id, cohort);
        await Task.WhenAll(Collect(), Load());
    }

    string ChooseEnvironment(string name)
    {
        settings.Set(ENVIRONMENT, name);
        settings.Save();
        return Environment;
    }

    bool SetTimewarp(bool isOn)
    {
        settings.Set(TIMEWARP, isOn.ToString());
        settings.Save();
        return isOn;
    }
}
