using Newtonsoft.Json;

namespace Core.Data;

/// <summary>
/// Declares that a record is also saved to a file of its own. The record's owner binds it:
/// <c>container.Bind(new ProfileBackup("b.json", typeof(ItemProfile)))</c>.
/// </summary>
public sealed record ProfileBackup(string Document, Type Record);

/// <summary>Saves copies of the most important records and restores them to a profile that lost them.</summary>
public sealed class ProfileBackupManager(List<ProfileBackup> backups)
{
    public const string ITEMS_BACKUP_NAME = "b.json";
    public const string PROGRESSION_BACKUP_NAME = "p.json";
    public const string META_BUILDING_BACKUP_NAME = "m1.json";
    public const string META_COLLECTIONS_BACKUP_NAME = "m2.json";

    /// <summary>Returns the backup files. Missing records are created, so that stale copies are overwritten.</summary>
    internal IEnumerable<Document> Documents(Profile profile)
    {
        foreach (var backup in backups)
            profile.Get(backup.Record);
        foreach (var backup in backups)
            if (profile.TextOf(backup.Record) is { } text)
                yield return new(backup.Document, text);
    }

    /// <summary>Restores the records that the profile lacks.</summary>
    public async Task Restore(Profile profile)
    {
        Log.Info("[Backup] Try restore");
        foreach (var backup in backups)
        {
            if (profile.Has(backup.Record) || await Read(backup) is not { } record)
                continue;
            Log.Info($"[Backup] restoring  {backup.Record.Name}");
            profile.Add(record);
            Log.Error("[Backup] restored");
        }
    }

    static async Task<ProfileRecord?> Read(ProfileBackup backup)
    {
        var text = await Persistence.LoadAsync(backup.Document);
        if (string.IsNullOrWhiteSpace(text) || text.Trim() == "null")
            return null;
        try
        {
            return JsonPolymorph.Deserialize<ProfileRecord>(
                Json.Parse(text),
                JsonSerializer.Create(Json.SETTINGS),
                backup.Record
            );
        }
        catch (Exception ex)
        {
            Log.Error(
                $"[Backup] {backup.Document} is damaged and kept as {Persistence.KeepAside(backup.Document)}: {ex.Message}",
                ex
            );
            return null;
        }
    }
}
