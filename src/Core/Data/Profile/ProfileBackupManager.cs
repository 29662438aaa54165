using Newtonsoft.Json;

namespace Core.Data;

/// <summary>
/// A record that matters so much that it has a document of its own besides the profile. Its owner binds one:
/// <c>container.Bind(new ProfileBackup("b.json", typeof(ItemProfile)))</c>.
/// </summary>
public sealed record ProfileBackup(string Document, Type Record);

/// <summary>Keeps copies of the records that matter most, and gives them back to a profile that lost them.</summary>
public sealed class ProfileBackupManager(List<ProfileBackup> backups)
{
    /// <summary>Makes empty records where there are none: an old copy must not outlive its record.</summary>
    internal IEnumerable<Document> Documents(Profile profile)
    {
        foreach (var backup in backups)
            profile.Get(backup.Record);
        foreach (var backup in backups)
            if (profile.TextOf(backup.Record) is { } text)
                yield return new(backup.Document, text);
    }

    /// <summary>Only what the profile does not have.</summary>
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
        catch (Exception why)
        {
            Log.Error(
                $"[Backup] {backup.Document} is damaged and kept as {Persistence.KeepAside(backup.Document)}: {why.Message}",
                why
            );
            return null;
        }
    }
}
