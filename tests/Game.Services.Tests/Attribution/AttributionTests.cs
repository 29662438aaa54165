/*
 * Checks how a campaign decides a player's advert tag and experience, and what reaches outside
 * attribution, analytics and advert services. Scripted services are bound into the project in
 * place of real ones: they answer callbacks with fixed values and record the calls they get as
 * short strings, which the tests compare. The attribution one holds back its answer until the test
 * delivers it, which exposes the waiting of the start.
 */
using Game.Services.Attribution;
using Xunit;

namespace Game.Services.Tests.Attribution;

public sealed class AttributionTests
{
    /// <summary>
    /// Case does not matter for ROAS, and adROAS is told apart from it. A name that is just "roas",
    /// without separators, falls back to hybridROAS like a missing campaign.
    /// </summary>
    [Theory]
    [InlineData("summer_adROAS_test", AdvertTag.adROAS)]
    [InlineData("Campaign_roas_1", AdvertTag.ROAS)]
    [InlineData("ZediveVovo-42", AdvertTag.incent)]
    [InlineData("roas", AdvertTag.hybridROAS)]
    [InlineData(null, AdvertTag.hybridROAS)]
    public void The_tag_comes_from_the_campaign_name(string? campaign, AdvertTag tag) =>
        Assert.Equal(tag, AdvertTags.ParseAdvertTag(campaign));

    [Fact]
    public void Without_a_provider_the_player_is_organic()
    {
        using var player = new Player();
        var profile = player.Host.Get<IProfileManager>().Get<AdjustProfile>();
        Assert.Equal(("Organic", "None"), (profile.Network, profile.Campaign));
    }

    [Fact]
    public void The_start_waits_for_the_provider_whose_campaign_selects_the_experience()
    {
        var sdk = new ScriptedAttribution();
        using var game = new Installation(project =>
        {
            // Has to happen while the project is set up, before the launch asks for the services.
            project.Bind(sdk);
            // Ties the ROAS tag to the preset "payers", for the selector alone. The preset found
            // at the end proves that the campaign was used.
            project
                .Bind(
                    new ExperienceSelectionConfig(new PresetBinding(AdvertTag.ROAS, new("payers"))),
                    typeof(ExperienceSelectionConfig)
                )
                .OnlyFor<ExperienceSelector>();
            project
                .Get<AdjustSettings>()
                .Configs.Add(new(Device.Platform, "app") { EventTokens = [new("purchase", "p1")] });
        });
        var host = game.Launch().Host;
        // Dismissing the alert must not let the start go on without the provider's answer, as the
        // next assert checks.
        host.Click("button.ok", frames: 1200); // The alert after the time-out.
        Assert.False(host.Get<ISetupManager>().IsReady(SetupID.Experience));

        // The answer comes from another thread, as a native callback may. The join makes sure that
        // it was delivered before the game steps on.
        var callback = new Thread(() => sdk.Options!.AttributionChanged(new(" ", "a_ROAS_b") { CostAmount = 0.5 }));
        callback.Start();
        callback.Join();
        game.Player.WaitForStart();

        var profiles = host.Get<IProfileManager>();
        // "a_ROAS_b" gives the tag ROAS, which is bound to "payers".
        Assert.Equal("payers", profiles.Get<ExperienceProfile>().PresetID);
        // The network was delivered as a single space, and a blank name counts as "Organic".
        Assert.Equal(("Organic", "device"), (host.UserProperty("client_network"), host.UserProperty("adjust_id")));
        Assert.Equal(["network", "campaign", "cost_amount"], Assert.Single(host.Events("adjust")).Keys);
        Assert.Single(host.Lines, line => line.Contains("Update Adjust ID"));

        var manager = host.Get<IAdjustManager>();
        // Leaves no trace in the calls below, whereas "purchase" is sent under its configured
        // token p1. Its null parameter is dropped and the device's name and model are added.
        manager.Track("unlisted");
        manager.Track("install");
        manager.Track("purchase", new Dictionary<string, object?> { ["price"] = 1.5, ["none"] = null });
        Assert.Equal(
            [
                $"app_user_id={profiles.UserID}",
                $"app_version={Device.Version}",
                "install:",
                "p1:price,device_name,device_model",
            ],
            sdk.Calls
        );
    }

    [Fact]
    public void Outside_analytics_gets_consent_revenue_and_the_supported_values()
    {
        var sdk = new ScriptedAnalytics();
        var consent = new ScriptedConsent();
        using var player = new Player(project =>
        {
            project.Bind(sdk).OnlyFor<FirebaseManager>();
            project.Bind(consent, typeof(IConsentProvider)).OnlyFor<FirebaseManager>();
            // Works as a prefix: it keeps the "level_start" tracked below from being passed on.
            project.Get<FirebaseSettings>().ExcludedEvents.Add("level_");
        });
        // Consent is still null here, as none is passed on before the user has answered.
        Assert.Equal(("instance", null), (player.Host.UserProperty("firebase_id"), sdk.Consent));
        consent.GoogleAllowAdPersonalization = true;
        // Changing the flag alone passes nothing on; this call makes the manager read the consent
        // and hand it to the service.
        consent.SetUserConsent();
        Assert.Equal(new(true, true, false, true), sdk.Consent);

        var manager = player.Host.Get<IFirebaseManager>();
        manager.Track("level_start");
        // Of the four types only long and string are passed on, so the recorded line is "offer 2
        // a".
        manager.Track(
            "offer",
            new Dictionary<string, object?>
            {
                ["int"] = 1,
                ["long"] = 2L,
                ["flag"] = true,
                ["text"] = "a",
            }
        );
        sdk.Pay(new("unit", "network", "rewarded", 2));
        // Events that start with "install" come from the start itself and are left out of the
        // comparison.
        Assert.Equal(
            ["offer 2 a", "ad_impression AppLovin network unit rewarded 2 USD"],
            sdk.Events.Where(line => !line.StartsWith("install"))
        );
    }

    [Fact]
    public void The_advert_network_gets_short_numbers_and_no_empty_revenue()
    {
        var tracker = new RecordedAxon();
        // Zero revenue is left out of the event altogether, while 0.0012345678 below is rounded to
        // six decimals, 0.001235.
        tracker.AdShown("u", "f", "n", "p", 0);
        tracker.AdClicked("u", "f", "n", "p", 0.0012345678);
        // The value sent is the total: 1.99 times 3 is 5.97.
        tracker.PurchaseCompleted(new("item", 1.99, 3), "USD", "t", "s", "screen", "c");
        // An empty product list produces no event, so the expected list has three entries for four
        // calls.
        tracker.ProductsShown("USD", 1, [], "o", "t", "s", "s");
        Assert.Equal(
            ["ad_view u f n p", "ad_clicked u f n p 0.001235", "purchase USD 5.97 item t 0 0 s screen c"],
            tracker.Events
        );
    }

    /// <summary>
    /// AdShown and the other calls in the test are extension methods that end in Track, so
    /// recording here captures their final names and values.
    /// </summary>
    sealed class RecordedAxon : IAxonTracker
    {
        public List<string> Events { get; } = [];
        public bool IsReady => true;

        /// <summary>
        /// Keeps the values without their keys, so the comparison depends on the order of the
        /// parameters.
        /// </summary>
        public void Track(string name, IReadOnlyDictionary<string, string?>? parameters) =>
            Events.Add($"{name} {string.Join(' ', parameters!.Values)}");

        public void ProcessDeepLink(string url) { }
    }

    sealed class ScriptedAttribution : IAttributionSdk
    {
        public AttributionOptions? Options { get; private set; }
        public List<string> Calls { get; } = [];

        /// <summary>
        /// Stores the options and answers nothing; the test later calls AttributionChanged on them
        /// itself.
        /// </summary>
        public void Start(AttributionOptions options) => Options = options;

        public void SetGlobalCallbackParameter(string key, string value) => Calls.Add($"{key}={value}");

        /// <summary>
        /// Reports that no attribution is known yet, which leaves the start waiting.
        /// </summary>
        public void GetAttribution(Action<AttributionInfo?> callback) => callback(null);

        public void GetAdjustID(Action<string?> callback) => callback("device");

        public void TrackAdRevenue(AdRevenue revenue) { }

        /// <summary>
        /// Stands for a device without an advertising ID; the start has to get past the exception.
        /// </summary>
        public void GetAdvertID(Action<string?> callback) => throw new NotSupportedException("No advertising id");

        public int? GetTrackingStatus() => null;

        /// <summary>
        /// Records the parameter names but not their values.
        /// </summary>
        public void TrackEvent(string token, IReadOnlyDictionary<string, string> callbackParameters) =>
            Calls.Add($"{token}:{string.Join(',', callbackParameters.Keys)}");
    }

    sealed class ScriptedAnalytics : IAnalyticsSdk, IAdRevenueSource
    {
        public event Action<AdImpression>? RevenuePaid;

        public List<string> Events { get; } = [];
        public AnalyticsConsent? Consent { get; private set; }

        /// <summary>
        /// Raises the event as the advert service would after a paid impression; without a
        /// subscriber nothing happens.
        /// </summary>
        public void Pay(AdImpression advert) => RevenuePaid?.Invoke(advert);

        public void SetCollectionEnabled(bool isEnabled) { }

        public void SetUserID(string userID) { }

        public void SetConsent(AnalyticsConsent consent) => Consent = consent;

        public Task<string?> CheckDependencies() => Task.FromResult<string?>(null);

        public Task<string?> GetInstanceID() => Task.FromResult<string?>("instance");

        public void LogEvent(string name, IReadOnlyList<(string Name, object Value)> parameters) =>
            Events.Add($"{name} {string.Join(' ', parameters.Select(pair => pair.Value))}");
    }
}
