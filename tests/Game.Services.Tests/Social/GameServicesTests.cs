/*
 * Tests sign-in and achievement reports against a scripted game service, and the window shown when
 * a Facebook sign-in fails. ScriptedServices answers nothing by itself: it stores the callbacks,
 * so the test decides when a sign-in finishes and with what status.
 */
using Game.Services.Social;
using Game.Settings;
using Xunit;

namespace Game.Services.Tests.Social;

public class GameServicesTests
{
    [Fact]
    public void A_sign_in_that_timed_out_is_repeated_on_resume_and_only_progress_is_reported()
    {
        var services = new ScriptedServices();
        using var player = new Player(project => project.Bind(services, typeof(IGameServices)));
        var (host, manager) = (player.Host, player.Host.Get<PlayGamesSocialManager>());
        var joined = manager.Load();
        // Nobody answers the request, so Load can only finish by its timeout.
        host.Until(joined, frames: 1000);
        host.Step();
        // Single returns the one stored callback, which is then called too late. IsAuthenticated
        // is still false, and the manager must stay logged out.
        Assert.Single(services.Requests)(SignInStatus.Success);
        host.Step();
        Assert.False(manager.IsLoggedIn);

        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ApplicationEventSignal.RESUME));
        services.IsAuthenticated = true;
        // The resume signal has caused a second request, found at index 1.
        services.Requests[1](SignInStatus.Success);
        host.Step(2);
        Assert.Equal("gamer", host.Get<IProfileManager>().SocialUserID);

        manager.ServerToLocalMap["remote"] = "wins";
        manager.SetAchievementsProgress([new("remote", false, 40)]);
        // Progress starts at 40, so 40 is no gain, 41 is reported under the server's id, the
        // repeated 41 is dropped, and "unknown" has no entry in the map.
        foreach (var (id, percent) in new[] { ("wins", 40), ("wins", 41), ("wins", 41), ("unknown", 90) })
            manager.UpdateAchievement(id, percent);
        Assert.Equal(["remote 41"], services.Reports);
    }

    [Fact]
    public void A_failed_sign_in_is_reported_and_explained()
    {
        using var player = Player.AtHome();
        var host = player.Host;
        host.Get<WindowManager>().Show(new SocialLoginModel("Settings"));
        host.Step(30);
        var window = host.Find<SocialLoginWindow>();
        window.FacebookConnect();
        host.Step(30);
        // No Facebook client is bound here, so the request is followed by a failure.
        Assert.Equal(["social_connect_request", "social_connect_failure"], host.EventNames("social_"));
        Assert.Single(host.FindAll<SocialLoginFailWindow>());
        Assert.True(host.Get<ProfileManager>().IsVaultrinWasOpened);
    }

    sealed class ScriptedServices : IGameServices
    {
        public List<Action<SignInStatus>> Requests { get; } = [];
        public List<string> Reports { get; } = [];
        public bool IsActivated { get; private set; }
        public bool IsAuthenticated { get; set; }
        public string UserID => "gamer";

        public void Activate() => IsActivated = true;

        public void Authenticate(Action<SignInStatus> onFinished) => Requests.Add(onFinished);

        public void ShowAchievements() { }

        /// <summary>
        /// The callback is left uncalled, so a report is recorded without ever being confirmed.
        /// </summary>
        public void ReportProgress(string achievementID, int percent, Action<bool> onFinished) =>
            Reports.Add($"{achievementID} {percent}");
    }
}
