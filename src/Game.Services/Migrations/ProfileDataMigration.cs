/*
 * Upgrades a loaded profile by running, in list order, each step whose version is above the stored
 * one, then stamps the profile with the running version. Some steps set typed records such as
 * ProgressionProfile, others edit a record's JSON by its name through Profile.Edit. A later step
 * may overwrite what an earlier one set, as both level loop steps do, so the list must stay in
 * ascending order.
 */
using Game.Identity;
using Game.Progression;
using Newtonsoft.Json.Linq;

namespace Game.Services.Migrations;

/// <summary>
/// Brings the records of an older profile up to date. The numbers and ids in a step describe the game at that version;
/// never change them. Records of higher projects are edited as JSON.
/// </summary>
sealed class ProfileDataMigration(AvatarConfig avatars, FrameConfig frames, Loop loop) : IProfileDataMigration
{
    const string RetiredOffer = "299900b5c9ba6ae46ba16a69738d4bf2";

    /// <summary>What a profile holds if its version could not be read. No step may be repeated on a guess.</summary>
    static readonly Version UnknownVersion = new(0, 0);

    /// <summary>
    /// The order matters: a profile with n finished cycles is granted the first n items, and the
    /// length serves as the number of stages.
    /// </summary>
    static readonly string[] CollectionItems =
    [
        "abdd7d8b80f1bac4da9131ae47663458",
        "3dd40ea0949259949a960e76c588eedb",
        "b434b667b53a36e4f9fd9a657e047de5",
        "e65c1f28f937d184b99b5dd087cf8a20",
        "a4f4a15b12870ec4e8110e2694d0f6ac",
        "368d6da0e219d9f44889ec1da8cfc2ee",
        "587b799f07c685e4189faf4aeb7eb20d",
        "4748340016869c64d8d7f4148559f3b5",
        "27f3b392a6265f64ba01edc04ee2bb09",
        "8c87300ade038764a9ae29d332c1ccc7",
        "047f0a9b9ea41384ca36b04af2a64ab8",
        "debada39cacec8140adf06c571edc518",
        "7b59b39b0d8d68b49912f07380ce42c4",
        "077c0230523478e408f532b5b7b00bf6",
        "b9339ab03d59af443a6b398b42b5310a",
    ];

    (Version Version, Action<Profile> Apply)[] Steps =>
        [
            (new(0, 4, 0), AddLoopAndCollections),
            (new(0, 5, 0), RemoveRetiredOffer),
            (new(0, 7, 4), profile => SetLevelLoop(profile, totalLevels: 930, hardLevel: 504, normalLevel: 502)),
            (new(1, 2, 0), GalleryMigration.Normalize),
            (new(1, 3, 0), AddIdentity),
        ];

    public async Task<Profile> Migrate(Profile profile)
    {
        var (stored, running) = (profile.CurrentVersion, new Version(Device.Version));
        Log.Info($"[Profile] Data Migration Started. Current version: {stored}");
        // A profile at 0.5.0 skips the first two steps and runs those for 0.7.4, 1.2.0 and 1.3.0.
        // The stored version is read once, so it stays the same for the whole loop.
        foreach (var step in Steps.Where(step => stored != UnknownVersion && stored < step.Version))
        {
            Log.Info($"[Migration] Data Migration: {stored} -> {step.Version}");
            step.Apply(profile);
            await loop.NextFrame();
        }
        // The version is written only after the last step has run. An unknown version also ends up
        // here, stamped without any step applied, while a profile newer than the running game
        // keeps its version.
        if (stored < running)
        {
            Log.Info($"[Profile] Data Migration: {stored} -> {running}");
            profile.CurrentVersion = running;
        }
        Log.Info("[Profile] Data Migration Complete!");
        return profile;
    }

    static void AddLoopAndCollections(Profile profile)
    {
        SetLevelLoop(profile, totalLevels: 260, hardLevel: 124, normalLevel: 123);
        profile.Edit("MetaBuildingProfile", building =>
        {
            var (cycles, stages) = ((int?)building["Cycles"] ?? 0, CollectionItems.Length);
            foreach (var item in CollectionItems.Take(cycles))
                Grant(profile, new(new(item), PermanentStatus.Acquired | PermanentStatus.Obtained));
            // With 15 stages, 17 cycles give MainIndex 15, LoopIndex 2 and Loop true, while
            // exactly 15 give 15, 0 and false. A missing Cycles counts as 0.
            building["MainIndex"] = Math.Clamp(cycles, 0, stages);
            building["LoopIndex"] = cycles > stages ? (cycles - stages) % stages : 0;
            building["Loop"] = cycles > stages;
        });
    }

    /// <summary>
    /// Derives the loop state from the count in LevelGlobalID, which it leaves alone, so it can run
    /// again with another total. A count of 300 against 260 levels gives active level 260, loop
    /// level 301 % 260 = 41 and loop step 1; against 930 it gives 300, 0 and 0, with Loop false.
    /// The history gets the hard level when the count plus one is a multiple of five, as at 299.
    /// </summary>
    static void SetLevelLoop(Profile profile, int totalLevels, int hardLevel, int normalLevel)
    {
        var progression = profile.Get<ProgressionProfile>();
        var won = progression.LevelGlobalID;
        progression.TotalLevels = totalLevels;
        progression.LevelActiveID = Math.Min(won, totalLevels);
        progression.Loop = won >= totalLevels;
        progression.LevelLoopID = progression.Loop ? (won + 1) % totalLevels : 0;
        progression.LoopStep = won / totalLevels;
        progression.SaveHistory((won + 1) % 5 == 0 ? hardLevel : normalLevel);
    }

    static void RemoveRetiredOffer(Profile profile) => profile.Edit("OfferProfile", record =>
        {
            // ToList is needed because ReplaceAll empties the array before adding, and a lazy
            // query would then read the emptied array. Offers without a Reference are kept.
            if (record["Offers"] is JArray offers)
                offers.ReplaceAll(offers.Where(offer => (string?)offer["Reference"] != RetiredOffer).ToList());
        });

    static void Grant(Profile profile, PermanentPack pack) =>
        profile.Get<ItemProfile>().Fetch(typeof(PermanentPack), pack.Reference).Apply(pack);

    void AddIdentity(Profile profile)
    {
        profile.Get<ExperienceProfile>().PresetID = "default";
        var player = profile.Get<PlayerProfile>();
        // A nickname counts as chosen by the player if it differs from the legacy default
        // generated for this user ID. An empty nickname, or a flag already set, is left as it is.
        if (!player.NicknameSet && !string.IsNullOrEmpty(player.Nickname))
            player.NicknameSet = player.Nickname != PlayerManager.GenerateLegacyDefaultNickname(profile.UserID);
        foreach (var pack in avatars.InitialItems.Concat(frames.InitialItems).OfType<PermanentPack>())
            Grant(profile, pack);
    }
}
