using Game.Services.Consent;
using Xunit;

namespace Game.Services.Tests.Consent;

public sealed class ConsentTests
{
    [Fact]
    public void The_terms_open_in_the_browser_and_the_question_returns()
    {
        using var game = new Installation(project =>
            project.Get<ServerConfig>().SetAddress("Website", "https://site.test/")
        );
        var host = game.WithoutConsent().Launch().Host;
        host.Click("customgdpr.hyperlink.tou");
        host.Step(60);
        Assert.Equal(["https://site.test/en/legal/"], game.Device.Platform.OpenedUrls);
        Assert.False(host.Get<ISetupManager>().IsReady(SetupID.GDPR));

        host.Click("customgdpr.btn");
        game.Player.WaitForStart();
        var profile = host.Get<IProfileManager>().Get<GDPRProfile>();
        profile.State = ConsentState.Unknown;
        Assert.Equal(ConsentState.Accepted, profile.State);
        host.Signal(ApplicationEventSignal.CLEANUP);
        Assert.False(host.Get<IConsentProvider>().HasUserConsent());
    }

    [Fact]
    public void Asking_again_runs_one_flow_and_falls_back_to_the_own_dialog()
    {
        var provider = new ScriptedConsent();
        using var player = new Player(project =>
            project.Bind(provider, typeof(IConsentProvider)).OnlyFor<GDPRManager>()
        );
        var host = player.Host;
        host.Expect("Native CMP flow failed");
        host.Get<IConsentManager>().ShowConsent();
        host.Get<IConsentManager>().ShowConsent();
        Assert.False(host.Shows("customgdpr.hyperlink.tou"));
        host.Click("customgdpr.btn");
        host.Step(60);

        Assert.False(host.Shows("customgdpr.btn"));
        Assert.Equal(1, provider.Acceptances);
    }
}
