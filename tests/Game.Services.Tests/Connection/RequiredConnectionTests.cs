using Engine.Testing;
using Game.Services.Connection;
using Xunit;

namespace Game.Services.Tests.Connection;

public sealed class RequiredConnectionTests : IDisposable
{
    const string Alert = "nointernet.text";

    readonly Player _player = new(project =>
    {
        var config = new RequiredInternetConfig
        {
            Enabled = true,
            CheckIntervalSeconds = 2,
            RetryIntervalSeconds = 4,
        };
        var preset = new ExperiencePreset("online", new RequiredInternetExperienceConfig(config));
        project
            .Bind(
                new ExperienceSelectionConfig(new PresetBinding(AdvertTag.hybridROAS, preset)),
                typeof(ExperienceSelectionConfig)
            )
            .OnlyFor<ExperienceSelector>();
        project.UseRealNetwork();
    });

    public RequiredConnectionTests()
    {
        Host.Device.Platform.IsNetworkReachable = false;
        _player.WaitForWindow();
    }

    HeadlessHost Host => _player.Host;

    public void Dispose() => _player.Dispose();

    [Theory]
    [InlineData("button", "2")]
    [InlineData("timer", "1")]
    public void The_alert_stays_until_the_network_is_back(string reason, string retries)
    {
        Host.Press(Key.Escape);
        Host.Click("button.ok");
        Host.Step(30);
        Assert.True(Host.Shows(Alert));

        Host.Device.Platform.IsNetworkReachable = true;
        if (reason == "button")
            Host.Click("button.ok");
        Host.Until(() => !Host.Shows(Alert));
        Host.Step();
        var closed = Assert.Single(Host.Events(RequiredInternetConnectionTracker.CLOSE_EVENT));
        Assert.Equal((reason, retries), (closed["reason"], closed["retry_count"]));
    }

    [Fact]
    public void A_change_of_state_replaces_the_alert_without_a_close_event()
    {
        Host.Until(Host.Get<IGameStateManager>().Enter<Empty.EmptyState, DefaultTransition>());
        _player.WaitForWindow();
        Assert.Equal(
            ["timer", "state_enter"],
            Host.Events(RequiredInternetConnectionTracker.SHOW_EVENT).Select(shown => shown["source"])
        );
        Assert.Empty(Host.Events(RequiredInternetConnectionTracker.CLOSE_EVENT));
    }
}
