/*
 * Tests how remote values replace local configurations, for everyone or for one experience. Server
 * keeps parameters in memory and dispatches an update signal after each change. ExperienceResolver
 * then settles which Prices apply, and Module reads them through its key and counts the updates it
 * is told of. Each test builds its own container, so no values carry over.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Core.Tests.Experiences;

/// <summary>Configurations that the server replaces: for all players, and for those with one experience.</summary>
public sealed class ExperienceTests : IDisposable
{
    readonly DependencyContainer _project = new("Project");
    readonly Server _server = new();
    readonly Module _module;

    public ExperienceTests()
    {
        _project.Bind(new EventDispatcher(_project));
        _project.Bind(_server);
        RemoteConfigInstaller.Install(_project);
        _project.Bind<ExperienceResolver>().Eager();
        _project.Bind<Module>().Eager();
        _project.Start();
        _module = _project.Get<Module>();
    }

    public void Dispose() => _project.Dispose();

    [Fact]
    public void A_remote_value_applies_until_it_is_removed()
    {
        var settings = new RemoteConfigSettings<Prices>(new Prices { Coins = 5 });
        var repository = _project.Get<IRemoteConfigRepository>();
        // Refresh tells whether the configuration has changed: false while the server has no
        // value, true once after each change, and false when asked again. Removing the value
        // brings back the 5 given at the start.
        Assert.False(settings.Refresh(repository));

        _server.Send("Prices", """{"Coins":7}""");
        Assert.True(settings.Refresh(repository));
        Assert.False(settings.Refresh(repository));
        Assert.Equal(7, settings.Config.Coins);

        _server.Send("Prices", null);
        Assert.True(settings.Refresh(repository));
        Assert.Equal(5, settings.Config.Coins);
    }

    [Fact]
    public void A_preset_is_read_with_the_values_of_its_overrides()
    {
        // The "__type" entry names the class to create for the override. The preset is looked up
        // by its advert tag and then applied under the ID "rich".
        var selection = Json.Deserialize<ExperienceSelectionConfig>(
            """
            {"Presets": [{"Tag": "ROAS", "Preset": {"ID": "rich", "Overrides": [
                {"__type": "PricesOverride", "Config": {"Coins": 50}}]}}]}
            """
        )!;

        _project.Get<ExperienceResolver>().Initialize("rich", selection.Get(AdvertTag.ROAS));

        Assert.Equal(50, _module.Prices!.Coins);
    }

    [Fact]
    public void The_server_can_replace_and_disable_a_preset_override()
    {
        Assert.Null(_module.Prices);
        _project.Get<ExperienceResolver>().Initialize("rich", new("rich", new PricesOverride(new() { Coins = 50 })));
        Assert.Equal((50, 1), (_module.Prices!.Coins, _module.Updates));

        // The key joins the configuration's name and the experience ID, so this value applies only
        // to players with "rich".
        _server.Send("Prices:rich", """{"Coins":70}""");
        Assert.Equal((70, 2), (_module.Prices!.Coins, _module.Updates));

        // Turning the override off leaves no prices, although the value of 70 is still stored.
        _server.Send("ExperiencePresetPatch:rich", """{"Overrides":{"prices":false}}""");
        Assert.Null(_module.Prices);

        _server.Send("ExperiencePresetPatch:rich", null);
        // The stored 70 applies again. The four updates are the initialization, the new value, the
        // switching off and the removal of the patch.
        Assert.Equal((70, 4), (_module.Prices!.Coins, _module.Updates));
    }

    [JsonObject(MemberSerialization.OptIn)]
    sealed class Prices : RemoteConfig<Prices>
    {
        [JsonProperty("Coins")]
        public int Coins { get; set; }
    }

    sealed class PricesKey : IExperienceKey<Prices>
    {
        public static readonly PricesKey Instance = new();
        public string ID => "prices";
        /// <summary>
        /// With no default, Prices is null whenever no override applies, which the tests use to
        /// detect that state.
        /// </summary>
        public Prices? DefaultValue => null;
    }

    [JsonPolymorph]
    sealed class PricesOverride(Prices config) : ExperienceOverride<Prices>(config)
    {
        /// <summary>
        /// Must equal the ID of PricesKey, the name in the update handler of Module and the name in
        /// the patch, as all four refer to the same override.
        /// </summary>
        public override string ID => "prices";

        /// <summary>
        /// T is whatever the caller asks for, so TryResolve gets both this class's own key and the
        /// requested one along with the configuration.
        /// </summary>
        public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
            where T : default => TryResolve(PricesKey.Instance, Config, key, out value);
    }

    sealed class Module
    {
        [Inject]
        readonly IExperienceResolver _resolver = null!;
        public int Updates;
        public Prices? Prices => _resolver.Resolve(PricesKey.Instance);

        [ExperienceUpdateHandler("prices")]
        void OnUpdated() => Updates++;
    }

    sealed class Server : IRemoteParameters
    {
        readonly Dictionary<string, JToken> _values = [];

        [Inject]
        readonly EventDispatcher _dispatcher = null!;

        public bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value) =>
            _values.TryGetValue(key, out value);

        public void Send(string key, string? value)
        {
            if (value == null)
                _values.Remove(key);
            else
                _values[key] = Json.Parse(value);
            // Sent after the store has changed, because handlers read the new value during the
            // dispatch. A null value removes the key and is announced in the same way.
            _dispatcher.Dispatch(new SignalEvent("ManifestEventSignal.UPDATE"));
        }
    }
}
