using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>
/// Declares that a record is also saved to a file of its own. The record's owner binds it:
/// <c>container.Bind(new ProfileBackup("b.json", typeof(ItemProfile)))</c>.
/// </summary>
/// <param name="EntryKey">
/// The member that identifies the entries of the record's lists, if entries are never removed. It allows a lost entry
/// to be restored.
/// </param>
public sealed record ProfileBackup(string Document, Type Record, string? EntryKey = null);

/// <summary>Saves copies of the most important records and restores them to a profile that lost them.</summary>
public sealed class ProfileBackupManager(List<ProfileBackup> backups)
{
    public const string ITEMS_BACKUP_NAME = "b.json";
    public const string PROGRESSION_BACKUP_NAME = "p.json";
    public const string META_BUILDING_BACKUP_NAME = "m1.json";
    public const string META_COLLECTIONS_BACKUP_NAME = "m2.json";

    static readonly JsonSerializer Serializer = JsonSerializer.Create(Json.SETTINGS);

    /// <summary>Returns the backup files. Missing records are created, so that stale copies are overwritten.</summary>
    internal IEnumerable<Document> Documents(Profile profile)
    {
        CreateMissingRecords(profile);
        foreach (var backup in backups)
            if (profile.TextOf(backup.Record) is { } text)
                yield return new(backup.Document, text);
    }

    internal void CreateMissingRecords(Profile profile) => backups.ForEach(backup => profile.Get(backup.Record));

    internal void Delete() => backups.ForEach(backup => Persistence.Delete(backup.Document));

    /// <summary>
    /// Restores the records, and the members of records, that a newly created or loaded profile lacks. Returns
    /// whether there were any.
    /// </summary>
    /// <param name="isExpected">False if the profile is only being checked.</param>
    public async Task<bool> Restore(Profile profile, bool isExpected = true)
    {
        if (isExpected)
            Log.Info("[Backup] Try restore");
        var isRestored = false;
        foreach (var backup in backups)
        {
            var text = await Persistence.LoadAsync(backup.Document);
            if (
                string.IsNullOrWhiteSpace(text)
                || text.Trim() == "null"
                || Repair(profile, backup, text) is not { } record
            )
                continue;
            Log.Info($"[Backup] restoring  {backup.Record.Name}");
            profile.Add(record);
            Log.Error("[Backup] restored");
            isRestored = true;
        }
        return isRestored;
    }

    /// <summary>Returns the repaired record, or <c>null</c> if it needs no repair or the backup is unreadable.</summary>
    static ProfileRecord? Repair(Profile profile, ProfileBackup backup, string text)
    {
        var own = profile.LoadedTextOf(backup.Record);
        if (own == text)
            return null;
        try
        {
            var copy = Json.Parse(text);
            copy.Remove(JsonPolymorph.Member);
            var record = (ProfileRecord)copy.ToObject(backup.Record, Serializer)!;

            // Only members that the class knows count, or a misspelt name in the backup would pass as lost data.
            var known = JsonShape.Intersect(copy, JObject.FromObject(record, Serializer))!;
            if (!JToken.DeepEquals(copy, known))
                Log.Warning(
                    $"[Backup] {backup.Document} has unknown members and is kept as {Persistence.KeepAside(backup.Document)}"
                );
            if (own == null)
                return record;

            // Backups are written first. A newer one is from an interrupted save, and its new entries are no loss.
            var entryKey = Persistence.IsNewer(backup.Document, Profile.FILE_NAME) ? null : backup.EntryKey;
            var repaired = Json.Parse(own);
            return JsonShape.FillIn(repaired, known, entryKey) ? TryRead(repaired, backup.Record) ?? record : null;
        }
        catch (Exception ex)
        {
            JsonFailure.LogRefusal(
                $"[Backup] {backup.Document} is damaged and kept as {Persistence.KeepAside(backup.Document)}",
                ex
            );
            return null;
        }
    }

    static ProfileRecord? TryRead(JObject node, Type type)
    {
        try
        {
            return (ProfileRecord?)node.ToObject(type, Serializer);
        }
        catch (Exception ex) when (ex is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
