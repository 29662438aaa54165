using Engine.Testing;
using Xunit;

namespace Core.Tests.Automation;

public class AutomationTests
{
    [Fact]
    public void Parameters_are_read_from_a_file_beside_the_saved_game()
    {
        using var device = new TestDevice();
        var document = Path.Combine(device.Platform.DataFolder, "Args.json");
        File.WriteAllText(
            document,
            """{ "environment": "staging", "no_ads": true, "size": "7x", "count": " -12 ", "nothing": null }"""
        );
        using var host = new HeadlessHost(Install, device);
        var environment = host.Get<IAutomationEnvironment>();

        Assert.True(environment.GetBool("no_ads"));
        Assert.Equal(
            (7, -12, 3),
            (environment.GetInt("size", 7), environment.GetInt("count"), environment.GetInt("nothing", 3))
        );
        Assert.Equal(ServerEnvironment.Staging, host.Get<ServerConfig>().Environment);

        File.WriteAllText(document, """{ "no_ads": false, "new": "x" }""");
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));
        Assert.True(environment.GetBool("no_ads"));
        Assert.Equal("x", environment.GetString("new"));
    }

    [Fact]
    public void An_invalid_file_is_logged_and_ignored()
    {
        using var host = new HeadlessHost(Install);
        File.WriteAllText(Path.Combine(host.Device.Platform.DataFolder, "Args.json"), "[1");
        host.Expect("[Environment] Args.json");

        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESTART));

        Assert.Equal("fallback", host.Get<IAutomationEnvironment>().GetString("no_ads", "fallback"));
    }

    static void Install(DependencyContainer project)
    {
        CommonInstaller.Install(project);
        ServerInstaller.Install(project);
        AutomationInstaller.Install(project);
    }
}
