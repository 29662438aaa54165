/*
 * Sets up the required services with one that fails at first, then answers the failure panel as a
 * player would. Setup stays pending until an answer is clicked; a retry calls the service again,
 * while playing without it switches the service to its defaults.
 */
using Engine.Testing;
using Game.Shell;
using Xunit;

namespace Game.Tests.Shell;

public class StartFailureTests
{
    [Theory]
    [InlineData("Try again", 2, false)]
    [InlineData("Play without it", 1, true)]
    public void The_player_decides_how_the_start_goes_on_when_a_service_fails(
        string answer,
        int tries,
        bool usesDefaults
    )
    {
        using var host = new HeadlessHost(project =>
        {
            ProfileServices.Install(project);
            project.BindSetup<Flaky>();
        });
        host.Until(host.Services.Create<InitialTransition>().Show());
        var start = host.Get<ISetupManager>().Setup(RequiredSetup.ID_LIST);
        host.Step(60);
        Assert.False(start.IsCompleted);

        host.Click(answer);
        host.Until(start);
        Assert.Equal((tries, usesDefaults), (host.Get<Flaky>().Tries, host.Get<Flaky>().HasDefaults));
        Assert.Empty(host.FindAll<StartFailurePanel>());
    }

    [Setup(Grant = [SetupID.Localization, SetupID.GDPR, SetupID.Experience, SetupID.Manifest, SetupID.Leaderboard])]
    sealed class Flaky : ISetupDefaults
    {
        public int Tries { get; private set; }
        public bool HasDefaults { get; private set; }

        /// <summary>
        /// Fails on the first call (1 &gt; 1 is false) and succeeds from the second on, so one
        /// retry is enough.
        /// </summary>
        public Task<bool> Setup() => Task.FromResult(++Tries > 1);

        public void UseDefaults() => HasDefaults = true;
    }
}
