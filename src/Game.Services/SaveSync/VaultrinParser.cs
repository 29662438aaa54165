using System.Globalization;
using System.Text;
using Game.Progression;
using Newtonsoft.Json.Linq;

namespace Game.Services.SaveSync;

/// <summary>Turns a save from the server into a profile.</summary>
interface IVaultrinParser
{
    /// <summary>Returns the migrated profile, or only a summary if a newer version of the game saved it.</summary>
    /// <param name="data">Base64 of the profile's JSON.</param>
    Task<Profile> Parse(long? saveID, string data, bool isTemplate);
}

sealed class VaultrinParser(
    IProfileManager profiles,
    IProfileJsonMigration jsonMigration,
    IProfileDataMigration dataMigration,
    IProfileTemplateMigration templateMigration,
    ItemConfig items,
    IPlatform platform,
    Loop loop
) : IVaultrinParser
{
    static readonly UTF8Encoding StrictUtf8 = new(false, throwOnInvalidBytes: true);

    public async Task<Profile> Parse(long? saveID, string data, bool isTemplate)
    {
        var document = await platform.Background(() =>
            Json.Parse(StrictUtf8.GetString(Convert.FromBase64String(data)))
        );
        document = await jsonMigration.Migrate(document);
        await loop.NextFrame();

        var version = Version.Parse((string)document[nameof(Profile.CurrentVersion)]!);
        var profile = version <= new Version(Device.Version) ? await ReadWhole(document) : Summarize(document, version);
        profile.SaveID = saveID ?? profile.SaveID;
        return isTemplate ? await templateMigration.Migrate(profile) : profile;
    }

    async Task<Profile> ReadWhole(JObject document)
    {
        var text = await platform.Background(() => Json.Serialize(document));
        Profile profile = null!;
        var faults = string.Join("; ", Log.CollectErrors(() => profile = Json.Deserialize<Profile>(text)!));
        if (profile.IsDamaged)
            throw new InvalidDataException($"The user id or a record is missing or damaged. {faults}");
        if (faults != "")
            Log.Error($"[Vaultrin] Entries of the server's save are left out. {faults}");
        await loop.NextFrame();
        return await dataMigration.Migrate(profile);
    }

    /// <summary>Creates a profile with just what the conflict window shows.</summary>
    Profile Summarize(JObject document, Version version)
    {
        var timestamp = double.Parse((string)document["Timestamp"]!, CultureInfo.InvariantCulture);
        var summary = new Profile((string)document["UserID"]!, (long)timestamp)
        {
            SaveID = (long?)document["SaveID"] + 1 ?? profiles.SaveID,
            CurrentVersion = version,
        };
        try
        {
            CopyProgress(document["Records"]?[nameof(ProgressionProfile)], summary);
            CopyHardCurrency(document["Records"]?[nameof(ItemProfile)]?["Consumables"], summary);
        }
        catch (Exception ex)
        {
            JsonFailure.LogRefusal($"[Vaultrin] Unable to parse profile from {version}!", ex);
        }
        return summary;
    }

    static void CopyProgress(JToken? record, Profile summary)
    {
        if ((int?)record?["LevelGlobalID"] is { } level)
            summary.Get<ProgressionProfile>().LevelGlobalID = level;
        if ((int?)record?["TotalLevels"] is { } total)
            summary.Get<ProgressionProfile>().TotalLevels = total;
    }

    void CopyHardCurrency(JToken? consumables, Profile summary)
    {
        if (consumables is not { HasValues: true })
            return;
        var balances = summary.Get<ItemProfile>();
        if (consumables.FirstOrDefault(record => (string?)record["Reference"] == items.Hard.AssetGUID) is { } hard)
            balances
                .Create(typeof(ConsumablePack), items.Hard)
                .Apply(new ConsumablePack(items.Hard, (int?)hard["Amount"] ?? 0));
    }
}
