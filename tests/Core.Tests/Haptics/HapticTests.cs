/*
 * Checks which haptic calls reach the device for a given player setting, system mute and device
 * ability. Start builds a host around a recording Player, completes the profile setup and clears
 * the calls made so far. The tests then use HapticManager or its debug controls and compare
 * Player.Calls, in order, with the expected text.
 */
using Engine.Testing;
using Xunit;

namespace Core.Tests.Haptics;

public class HapticTests
{
    /// <summary>
    /// A null choice leaves the default, which is on. Switching haptics off changes the value given
    /// to Initialize, while the system mute does not: it only holds back the plays. Stop gets
    /// through in all three cases.
    /// </summary>
    [Theory]
    [InlineData(null, false, "Initialize True|Play Click|Play BoxComplete|Stop")]
    [InlineData(false, false, "Initialize False|Stop")]
    [InlineData(null, true, "Initialize True|Stop")]
    public void Feedback_depends_on_the_player_and_system_settings(bool? chosen, bool isMuted, string felt)
    {
        var player = new Player { IsMutedBySystem = isMuted };
        using var host = Start(player, out var haptics);
        if (chosen is { } enabled)
            haptics.Enabled = enabled;
        // With no choice made, this signal is the only thing that happens before the plays, so
        // Initialize must result from it. The setting is changed earlier so that the signal finds
        // it.
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(ProfileEventSignal.LOADED));
        haptics.Play(HapticType.Click);
        haptics.Play(HapticType.BoxComplete);
        haptics.Stop();
        Assert.Equal(felt, string.Join('|', player.Calls));
        Assert.Equal(chosen ?? true, haptics.Enabled);
    }

    [Fact]
    public void A_device_that_cannot_vibrate_offers_nothing()
    {
        using var host = Start(new() { IsAvailable = false }, out var haptics);
        haptics.Enabled = true;
        haptics.Play(HapticType.Click);
        // Without a capable device the setting reads false even right after being set to true, and
        // no debug section is offered.
        Assert.Equal((false, false, 0), (haptics.IsAvailable, haptics.Enabled, haptics.Cheats.Count()));
    }

    [Fact]
    public void Debug_patterns_ignore_the_system_mute()
    {
        var player = new Player { IsMutedBySystem = true };
        using var host = Start(player, out var haptics);
        // The controls are addressed by position: 18 is the "None" button, 19 and 20 hold the text
        // fields for timings and amplitudes, and 21 plays. Adding a control before them shifts
        // these indices.
        var controls = Assert.IsType<CheatItem.GroupV>(Assert.Single(haptics.Cheats).Cheats[0]).Cheats;
        Assert.Equal("None", Assert.IsType<CheatItem.Button>(controls[18]).Label);

        // The first press plays the pattern present at the start, the second one the values typed
        // in between: 50 as timing, 200 as amplitude.
        controls[21].Execute(null);
        ((CheatItem.GroupV)controls[19]).Cheats[1].Execute("50");
        ((CheatItem.GroupV)controls[20]).Cheats[1].Execute("200");
        controls[21].Execute(null);
        Assert.Equal(["30,10,30 at 110,160,80", "50 at 200"], player.Calls);
    }

    static HeadlessHost Start(Player player, out HapticManager haptics)
    {
        var host = new HeadlessHost(project =>
        {
            ProfileServices.Install(project);
            project.Bind(player);
            HapticInstaller.Install(project);
        });
        haptics = host.Get<HapticManager>();
        host.Until(host.Get<ISetupManager>().Setup([SetupID.Profile]));
        // Setup may already have reached the player, and the tests must see only the calls they
        // cause. The caller disposes the returned host.
        player.Calls.Clear();
        return host;
    }

    sealed class Player : IHapticPlayer
    {
        public List<string> Calls { get; } = [];
        public bool IsAvailable { get; init; } = true;
        public bool IsMutedBySystem { get; init; }

        public void Initialize(bool initialState) => Calls.Add($"Initialize {initialState}");

        public void Play(HapticType hapticType) => Calls.Add($"Play {hapticType}");

        public void Play(float amplitude, float frequency, float duration) =>
            Calls.Add($"Play {amplitude} {frequency} {duration}");

        public void Play(long[] timings, int[] amplitudes) =>
            Calls.Add($"{string.Join(',', timings)} at {string.Join(',', amplitudes)}");

        public void Stop() => Calls.Add("Stop");

        public void Debug() => Calls.Add("Debug");

        public void PlayTemplate(int template) => Calls.Add($"Template {template}");

        public void Activate() => Calls.Add("Activate");
    }
}
