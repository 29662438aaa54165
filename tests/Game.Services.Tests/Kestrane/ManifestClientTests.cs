using Engine.Testing;
using Game.Services.ABTests;
using Game.Services.Campaigns;
using Game.Services.Kestrane;
using Game.Services.Tests.Campaigns;
using Xunit;

namespace Game.Services.Tests.Kestrane;

public sealed class ManifestClientTests : IDisposable
{
    readonly CampaignGame _game = new(isRemote: true);

    HeadlessHost Host => _game.Host;
    KestraneManager Client => _game.Kestrane;
    int Loads => _game.Server.Calls.Count(call => call.Path == "/manifest");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_request_describes_the_player()
    {
        var call = _game.Start().Server.Calls[0];

        var body = Json.Parse(call.Body);
        Assert.Equal(("POST", "/manifest?environment=staging"), (call.Method, call.Uri.PathAndQuery));
        Assert.Equal(
            ["user_id", "platform", "version", "timestamp", "useClientTimeAsServer", "parameters"],
            body.Properties().Select(member => member.Name)
        );
        Assert.Equal("true", (string?)body["useClientTimeAsServer"]);
        Assert.Equal(Device.Version, (string?)body["parameters"]!["current_version"]);
    }

    [Theory]
    [InlineData("""{"cdn": "other"}""", 1, 0)]
    [InlineData("""{"abtests": []}""", 1, 1)]
    [InlineData("""{"campaigns": null, "parameters": {}}""", 1, 1)]
    [InlineData("""{"campaigns": []}""", 0, 1)]
    [InlineData("""{"campaigns": [null, {"id": "without a distribution"}]}""", 0, 1)]
    public void An_absent_section_is_kept_and_an_empty_one_is_cleared(string answer, int campaigns, int updates)
    {
        var counter = new UpdateCounter();
        _game.Start().Host.Services.Inject(counter);

        Answer(answer);

        Assert.Equal((campaigns, updates), (Client.Manifest.GetLoadableCampaigns().Count(), counter.Count));
        var stored = KestraneManager.Parse(Persistence.Load(KestraneManager.FILENAME))!;
        Assert.Equal(Client.Manifest.GetLoadableCampaigns(), stored.GetLoadableCampaigns());
    }

    [Fact]
    public void An_unchanged_manifest_is_announced_but_not_written()
    {
        var counter = new UpdateCounter();
        _game.Start().Host.Services.Inject(counter);
        var file = _game.PathOf(KestraneManager.FILENAME);
        File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);

        _game.Refresh();

        Assert.Equal((1, DateTime.UnixEpoch), (counter.Count, File.GetLastWriteTimeUtc(file)));
    }

    [Fact]
    public void Reloads_are_throttled_and_repeat_every_ten_minutes()
    {
        _game.Start();
        PassSeconds(120);
        Client.Push();
        Client.Push();
        PassSeconds(170);
        Assert.Equal(1, Loads);
        PassSeconds(15);
        Assert.Equal(2, Loads);
        PassSeconds(305);
        Assert.Equal(3, Loads);
    }

    [Theory]
    [InlineData(59, 0, 1)]
    [InlineData(-61, 0, 2)]
    [InlineData(0, 200, 1)]
    [InlineData(0, -86_400, 2)]
    public void A_clock_jump_or_a_clock_shifted_back_ends_the_throttle(int jump, int shift, int loads)
    {
        _game.Start();
        _game.Device.Clock.UtcNow = _game.Device.Clock.UtcNow.AddSeconds(jump);
        TimeMachine.Timelapse = shift;
        Host.Step(2);
        Client.Push();
        Host.Step(2);
        Assert.Equal(loads, Loads);
    }

    [Fact]
    public void Nothing_is_requested_while_offline()
    {
        _game.Device.Platform.IsNetworkReachable = false;
        _game.Start();
        Assert.Equal(0, Loads);

        _game.Device.Platform.IsNetworkReachable = true;
        Host.Loop.Raise(ApplicationEvent.Resume);
        Host.Until(() => _game.Model != null);
    }

    [Fact]
    public void An_answer_for_the_previous_profile_is_dropped_after_a_restart()
    {
        _game.Start().Server.Fail = _ => Loads == 2 ? Reply.Text("""{"parameters": {"old": 1}}""") : null;
        var seenOld = false;
        Host.Services.Inject(new UpdateCounter(() => seenOld |= Client.Manifest.TryGetParameter("old", out _)));

        Client.ForcePush();
        Host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));
        _game.Player.WaitForStart();

        Assert.False(seenOld);
        Assert.NotNull(_game.Model);
    }

    [Fact]
    public void A_failed_acknowledgement_is_sent_again_at_the_next_start()
    {
        _game.Start().Server.Fail = call => call.Path == "/acknowledge" ? Reply.NotFound : null;
        _game.Model!.Complete(ContentStatus.Success);
        Host.Step(10);
        Assert.Equal(["Spring-0"], Client.Profile.AcknowledgeCampaigns);

        _game.Start();

        Assert.Single(_game.Server.Calls, call => call.Path == "/acknowledge" && call.Body.Contains("Spring-0"));
        Assert.Empty(Client.Profile.AcknowledgeCampaigns);
        Assert.Null(_game.Model);
    }

    [Fact]
    public void A_clean_up_empties_the_manifest_and_makes_the_service_forget()
    {
        _game.Start().Model!.Complete(ContentStatus.Success);
        _game.Refresh();
        _game.Refresh();
        Assert.Empty(Client.Manifest.LoadableCampaigns!);

        var cleanup = Client.Cleanup(deactivate: false);
        Host.Until(cleanup);
        _game.Refresh();

        Assert.True(cleanup.IsCompletedSuccessfully);
        Assert.Equal(1, _game.CountLines("AB Test Cleanup success"));
        Assert.Single(Client.Manifest.LoadableCampaigns!);
    }

    [Fact]
    public void Without_an_address_nothing_is_sent()
    {
        _game.Start(project => project.Get<ServerConfig>().SetAddress(Server.Kestrane, ""));

        Host.Until(Task.WhenAll(Client.AcknowledgeCampaign("a"), Client.Cleanup(false), Client.Inspect()));
        _game.Refresh();

        Assert.Empty(_game.Server.Calls);
    }

    [Fact]
    public void Each_stage_of_an_AB_test_is_reported_once_and_the_last_is_acknowledged()
    {
        _game.Start();
        foreach (var status in (string[])["ACTIVE", "ACTIVE", "unknown", "COMPLETED", "DEACTIVATED", "DEACTIVATED"])
            Answer($$"""{"abtests": [{"id": "price", "cohort": "{{status}}", "status": "{{status}}"}]}""");

        Assert.Equal(["abtest_activated", "abtest_completed", "abtest_concluded"], Host.EventNames("abtest_"));
        Assert.Equal(2, _game.Server.Calls.Count(call => call.Path == "/abtest/acknowledge"));
        Assert.Equal("price:ACTIVE", Assert.Single(Tests()).ToString());

        Answer("""{"abtests": []}""");
        _game.PassDays(364);
        Assert.True(Assert.Single(Tests(_game.Start())).IsConcluded);
        _game.PassDays(2);
        Assert.Empty(Tests(_game.Start()));

        IReadOnlyList<ABTestRecord> Tests(CampaignGame? game = null) =>
            (game ?? _game).Host.Get<IProfileManager>().Get<ABTestProfile>().Tests;
    }

    [Theory]
    [InlineData("ACTIVE", "!UNAVAILABLE")]
    [InlineData("COMPLETED", "!COMPLETED")]
    [InlineData("HIDDEN", "Enforce")]
    public void Only_available_AB_tests_can_be_enforced(string status, string control)
    {
        _game.Start().Server.Fail = call =>
            call.Path == "/abtest/collect"
                ? Reply.Text($$"""[{"id": "price", "cohort": "a", "cohorts": ["a", "b"], "status": "{{status}}"}]""")
                : null;
        Host.Get<ServerConfig>().Set(ServerEnvironment.Staging, isOverride: true);
        Host.Until(Client.Collect());

        var controls = Client.BuildControls("price").ToList();
        controls[1].Execute(1);
        controls[2].Execute(null);
        Host.Step(5);

        Assert.Equal(control, (controls[2] as CheatItem.Text)?.Value ?? ((CheatItem.Button)controls[2]).Label);
        Assert.Equal(
            control == "Enforce",
            _game.Server.Calls.Exists(call => call.Path == "/abtest/enforce" && call.Body.Contains("\"cohort\":\"b\""))
        );
    }

    void Answer(string manifest)
    {
        _game.Server.Fail = call => call.Path == "/manifest" ? Reply.Text(manifest) : null;
        _game.Refresh();
    }

    void PassSeconds(int seconds)
    {
        _game.Device.Clock.Step = 0.1;
        Host.Step(10 * seconds);
    }

    sealed class UpdateCounter(Action? updated = null)
    {
        public int Count { get; private set; }

        [EventHandler(ManifestEventSignal.UPDATE)]
        void OnUpdate()
        {
            Count++;
            updated?.Invoke();
        }
    }
}
