/*
 * Checks the admin control that lists saved profiles from a server and loads one into the game. A
 * loopback server returns the snapshots list as it stands at each request, so entries added after
 * the start are still served. The test picks the entry through the cheat controls and restarts the
 * game to see which profile survived.
 */
using Game.Services.Snapshots;
using Xunit;

namespace Game.Services.Tests.Snapshots;

public class SnapshotTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_latest_version_is_offered_and_only_a_readable_snapshot_is_loaded(bool isReadable)
    {
        var profile = new Profile("tester", timestamp: 0);
        List<Snapshot> snapshots = [];
        using var server = new LoopbackServer(_ => Reply.Text(Json.Serialize(snapshots)));
        using var game = new Installation(project => server.Install(project, SnapshotClient.SnapshotsServerURL));
        var host = game.Start().Host;
        var userID = host.Get<IProfileManager>().UserID;
        game.Player.SkipTo(2);
        profile.Get<Progression.ProgressionProfile>().LevelGlobalID = 4;
        profile.Get<ItemProfile>();
        snapshots.Add(
            new()
            {
                Id = "01",
                Name = "old",
                Version = "1.9.3",
                Environment = "Dev",
            }
        );
        // Version 1.10.0 must win over 1.9.3, which a comparison as text would get wrong.
        snapshots.Add(
            new()
            {
                Id = "a7f",
                Name = "new",
                Version = "1.10.0",
                Environment = "dev",
                Data = isReadable ? Json.Serialize(profile) : "{",
            }
        );

        var saver = host.Get<SnapshotsSaver>();
        var controls = ((CheatItem.Group)saver.Cheats.Single().Cheats[0]).Cheats;
        saver.OnCheatTabOpened("!Snapshots");
        host.Step(10);
        var list = (CheatItem.Dropdown)controls[0];
        // The option joins the name with the last two characters of the id: "new" and "a7f" give
        // "new_7f".
        Assert.Equal(["new_7f"], list.GetOptions());

        if (!isReadable)
            host.Expect("[Snapshots] Failed to load");
        list.Execute(0);
        ((CheatItem.Group)controls[^1]).Cheats[1].Execute(null);
        // A readable snapshot makes the app quit with its profile manager inactive. An unreadable
        // one leaves both running.
        Assert.Equal((isReadable, !isReadable), (game.Device.Platform.HasQuit, host.Get<IProfileManager>().IsActive));

        var player = game.Start();
        // Loading replaces the progress but keeps the local user id, not "tester".
        Assert.Equal(
            (isReadable ? 4 : 1, userID),
            (player.Progression.GlobalLevelID, player.Host.Get<IProfileManager>().UserID)
        );
    }
}
