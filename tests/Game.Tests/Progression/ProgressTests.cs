/*
 * Runs the game twice on one device and deletes the profile in between, so the second run has to
 * get its progress from the backup.
 */
using Engine.Testing;
using Game.Items;
using Xunit;

namespace Game.Tests.Progression;

public class ProgressTests
{
    [Fact]
    public void Level_and_coins_survive_a_deleted_profile()
    {
        using var device = new TestDevice();
        int coins;
        // The block disposes the first game before the deletion, so it can't write the profile
        // again afterwards.
        using (var host = Start(device))
        {
            host.Get<IProgressionManager>().LevelWin(checkGroup: false);
            var items = host.Get<ItemManager>();
            items.Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Coins, 5), "test"));
            coins = items.CountOf(GameItems.Coins);
        }
        File.Delete(Path.Combine(device.Platform.DataFolder, Profile.FILE_NAME));

        // Four restore messages are expected in the log of this start.
        using var next = Start(device, [.. Enumerable.Repeat("[Backup] restored", 4)]);
        Assert.Equal(
            (1, coins),
            (next.Get<IProgressionManager>().GlobalLevelID, next.Get<ItemManager>().CountOf(GameItems.Coins))
        );
    }

    static HeadlessHost Start(TestDevice device, params string[] errors)
    {
        var host = new HeadlessHost(GameInstaller.Install, device);
        // Registered before the wait, because the messages appear while the profile loads.
        Array.ForEach(errors, host.Expect);
        host.Until(() => host.Get<ISetupManager>().IsReady(SetupID.Profile));
        return host;
    }
}
