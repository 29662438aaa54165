using Game.Adverts;
using Game.Economy.Adverts;
using Xunit;
using static Game.Economy.Adverts.MediationEventKind;

namespace Game.Economy.Tests.Adverts;

public sealed class MediationTests : IDisposable
{
    const string Placement = "video";

    readonly ScriptedMediation _sdk = new();
    readonly Player _player;

    public MediationTests()
    {
        var config = new AdvertConfig
        {
            ID = "Scripted",
            Requirements = [new Requirements.RequirementCoreLevel { Operator = Operator.GE }],
            RewardedAdUnit = Unit("first"),
            SecondaryRewardedAdUnit = Unit("second"),
            Placements = [new RewardedPlacementConfig { ID = Placement }],
        };
        _player = new(project =>
        {
            project.Get<ISettings>().Set(AdvertRepository.KEY, "a,,b");
            project.Bind(_sdk, typeof(IMediationSdk), typeof(IPreBidSdk)).OnlyFor<object>();
            project.Bind(new AdvertSettings(config));
        });
    }

    IAdvertProvider Provider => _player.Host.Get<IAdvertProvider>();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Nothing_is_ready_until_the_service_has_started_and_consent_follows_its_purposes()
    {
        var loader = _player.Host.Get<AmazonLoader>();
        Assert.Equal(["a", "", "b"], _sdk.Options!.AdUnitIDs!);
        Assert.Equal(AdvertStatus.Disabled, _player.StatusOf(Placement));
        Assert.True(loader.ShowConsent(new()) is { IsCompleted: true, Result: false });
        (_sdk.Purposes[1], _sdk.Purposes[3], _sdk.Purposes[4]) = (true, true, true);

        Start();
        Assert.Equal(AdvertStatus.Ready, _player.StatusOf(Placement));
        Assert.Single(_player.Host.Events("advert_initialized"));
        Assert.Null(loader.GoogleAllowAdStorage);

        _sdk.Purposes[7] = false;
        _player.Host.Until(loader.ShowConsent(new()));
        Assert.Equal(
            (true, false, true),
            (loader.GoogleAllowAdStorage, loader.GoogleAllowAdUserData, loader.GoogleAllowAdPersonalization)
        );
    }

    [Fact]
    public void Only_the_first_load_waits_for_a_bid_and_a_bid_for_a_replaced_banner_is_dropped()
    {
        Provider.Setup(AdvertType.Banner, Unit("old"));
        Provider.Setup(AdvertType.Banner, Unit("new"));
        Provider.Setup(AdvertType.Banner, Unit("new"));

        foreach (var (index, answer) in _sdk.Bids.Index())
            ScriptedMediation.OnAnotherThread(() => answer(new(IsSuccess: index > 0, index)));
        Assert.Equal(["start bids", "load second"], _sdk.Calls);
        _player.Host.Step();

        Assert.Equal(
            ["amazon_ad_error first 0", "load first", "amazon_ad_response new 2", "create new"],
            _sdk.Calls.Skip(2)
        );
    }

    [Fact]
    public void Failed_loads_back_off_up_to_a_limit_and_a_success_starts_over()
    {
        var delays = Enumerable.Range(0, 7).Select(_ => FailAndWait()).ToList();
        _sdk.Raise(Loaded, "second");
        delays.Add(FailAndWait());

        Assert.Equal([2, 4, 8, 16, 32, 64, 64, 2], delays);

        int FailAndWait()
        {
            var (loop, calls) = (_player.Host.Loop, _sdk.Calls.Count);
            var start = loop.Frame.Time;
            loop.TimeScale = 10;
            _sdk.Raise(LoadFailed, "second");
            _player.Host.Until(() => _sdk.Calls.Count > calls);
            return (int)(loop.Frame.Time - start);
        }
    }

    [Theory]
    [InlineData(0.5, 0.5, "first")]
    [InlineData(0.4, 0.6, "second")]
    public void The_richer_unit_is_shown_and_its_late_revenue_is_reported(double first, double second, string unit)
    {
        Start();
        _sdk.Raise(Loaded, "first", revenue: first);
        _sdk.Raise(Loaded, "second", revenue: second);
        _player.Host.Step();
        var watch = _player.Placement(Placement)!.Watch();
        Assert.Equal($"show {unit}", _sdk.Calls[^1]);

        _sdk.Raise(Hidden, unit);
        _sdk.Raise(ReceivedReward, unit);
        _player.Host.Until(watch);
        Assert.True(watch is { Result: AdvertResult.Success });

        List<AdImpression> impressions = [];
        _player.Host.Get<IAdRevenueSource>().RevenuePaid += impressions.Add;
        _player.Host.Get<AdvertManager>().Unregister(_player.Placement(Placement)!);
        _sdk.Raise(RevenuePaid, unit, Placement, 0.25);
        _sdk.Raise(RevenuePaid, unit, Placement, 0.25);
        _player.Host.Step();
        Assert.Equal(unit, Assert.Single(_player.Host.Events("advert_placement_revenue_paid"))["ad_unit_id"]);
        Assert.Equal(new(unit, "net", "video", 0.25), impressions[0]);
    }

    [Fact]
    public void A_network_error_is_explained_as_such()
    {
        Start();
        _player.Placement(Placement)!.Watch().Forget();

        _sdk.Raise(DisplayFailed, "first", error: -1009);

        _player.WaitFor<AlertWindow>();
        Assert.Contains(_player.Host.FindAll<Engine.Graphics.Label>(), label => label.Key == "ads.error.internet");
        Assert.False(Provider.IsBusy);
    }

    [Fact]
    public void Network_events_wait_for_the_start_within_a_limit_and_the_last_link_follows_them()
    {
        var tracker = new AxonTracker(_sdk, _sdk);
        _sdk.Calls.Clear();
        for (var i = 0; i < 130; i++)
            tracker.Track($"event{i}", new Dictionary<string, string?> { ["empty"] = "" });
        tracker.ProcessDeepLink("old");
        tracker.ProcessDeepLink("new");
        tracker.LateTick(0);
        Assert.Empty(_sdk.Calls);

        _sdk.IsInitialized = true;
        tracker.LateTick(0);
        Assert.Equal([.. Enumerable.Range(2, 128).Select(i => $"event{i}:"), "new"], _sdk.Calls);

        ScriptedMediation.OnAnotherThread(() => tracker.Track("late", null));
        Assert.Equal("new", _sdk.Calls[^1]);
        tracker.LateTick(0);
        Assert.Equal("late:", _sdk.Calls[^1]);
    }

    static AdUnit Unit(string id) => new() { DefaultID = id };

    void Start()
    {
        _sdk.FinishStart();
        _player.Host.Step(3);
    }
}
