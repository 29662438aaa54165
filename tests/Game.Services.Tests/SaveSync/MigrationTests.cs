/*
 * Runs old save data through the migrations and checks the data that comes out. The first test
 * parses a whole profile from JSON and drives the injected migration on a live host, so later
 * steps see what earlier ones wrote. The second calls the gallery step directly on a small JSON
 * document, which it changes in place.
 */
using Game.Identity;
using Game.Progression;
using Game.Services.Migrations;
using Newtonsoft.Json.Linq;
using Xunit;

namespace Game.Services.Tests.SaveSync;

public class MigrationTests
{
    [Fact]
    public void An_old_profile_passes_every_step_once()
    {
        using var player = new Player();
        var profile = Json.Deserialize<Profile>(
            """
            {"UserID": "u", "CurrentVersion": "0.3.1", "Records": {
              "ProgressionProfile": {"__type": "ProgressionProfile", "LevelGlobalID": 4},
              "PlayerProfile": {"__type": "PlayerProfile", "Nickname": "Chosen"},
              "MetaBuildingProfile": {"__type": "MetaBuildingProfile", "Cycles": 40},
              "OfferProfile": {"__type": "OfferProfile", "Offers": [
                {"Reference": "299900b5c9ba6ae46ba16a69738d4bf2"}, {"Reference": "kept"}]}}}
            """
        )!;
        // The same object is migrated twice. A step that ran again would add to LoopHistory or
        // TotalLevels a second time, so the exact values below also prove that the second pass
        // changes nothing.
        for (var start = 0; start < 2; start++)
            player.Host.Until(player.Host.Get<IProfileDataMigration>().Migrate(profile));

        Assert.Equal([124, 504], profile.Get<ProgressionProfile>().LoopHistory);
        Assert.Equal(930, profile.Get<ProgressionProfile>().TotalLevels);
        Assert.True(profile.Get<PlayerProfile>().NicknameSet);
        Assert.Equal(10, (int)profile.Read("MetaBuildingProfile")!["LoopIndex"]!);
        Assert.Equal("kept", (string?)Assert.Single(profile.Read("OfferProfile")!["Offers"]!)["Reference"]);
        var souvenirs = Meta.Collections.CollectionItems.All.Select(item => new ItemReference(item.Guid));
        // The input has no item record at all, so these packs can only come from the migration.
        Assert.All([.. souvenirs, PlayerItems.Cat], (ItemReference item) =>
            Assert.Equal(10, (int)profile.Get<ItemProfile>().Get<PermanentPack>(item).Status)
        );
    }

    /// <summary>
    /// In row one the order 0, 2, 1 with unplayed levels is sorted and only the first page stays
    /// open. Row two is already in order, and row three has completed levels, so both keep three
    /// open pages.
    /// </summary>
    [Theory]
    [InlineData(0, 2, 1, "Available", "Unlocked Locked Locked", 1)]
    [InlineData(0, 1, 2, "Available", "Unlocked Unlocked Unlocked", 3)]
    [InlineData(0, 2, 1, "Completed", "Unlocked Unlocked Unlocked", 3)]
    public void Gallery_pages_are_locked_again_only_if_they_were_out_of_order_and_unplayed(
        int first,
        int second,
        int third,
        string levelStatus,
        string expected,
        int unlockedLevels
    )
    {
        var pages = new[] { first, second, third }.Select(index =>
            $$"""{"Index": {{index}}, "Status": 1, "Levels": [{"Index": {{index}}, "Status": "{{levelStatus}}"}]}"""
        );
        var gallery = Json.Parse($$"""{"Pages": [{{string.Join(',', pages)}}], "UnlockedLevels": [0, 1, 2]}""");
        GalleryMigration.Normalize(gallery);
        Assert.Equal([0, 1, 2], gallery["Pages"]!.Select(page => (int)page["Index"]!));
        // A page that was left alone still holds the number 1, while a locked one holds a name, so
        // the number is turned into its name before comparing.
        Assert.Equal(
            expected,
            string.Join(' ', gallery["Pages"]!.Select(page => page["Status"])).Replace("1", "Unlocked")
        );
        Assert.Equal(unlockedLevels, ((JArray)gallery["UnlockedLevels"]!).Count);
    }
}
