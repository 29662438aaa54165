using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Services.Snapshots;

/// <summary>A named copy of a profile.</summary>
sealed class Snapshot
{
    public string Id { get; init; } = "";
    public string Name { get; init; } = "";

    /// <summary>The version of the game that stored it.</summary>
    public string Version { get; init; } = "";
    public string Environment { get; init; } = "";
    public List<string> Tags { get; init; } = [];

    /// <summary>The profile's JSON.</summary>
    public string Data { get; init; } = "";
    public string Date { get; init; } = "";
}

/// <summary>Talks to the snapshot server and puts snapshots on the device. Failures are logged.</summary>
sealed class SnapshotClient(
    ServerConfig servers,
    IProfileManager profiles,
    List<ProfileBackup> backups,
    IPlatform platform
)
{
    /// <summary>The key of the server's address.</summary>
    public const string SnapshotsServerURL = "SnapshotsServerURL";

    public bool IsAvailable => servers.Has(SnapshotsServerURL);

    public async Task<List<Snapshot>?> List() =>
        await Send(At(""), "load") is { } text ? Json.Deserialize<List<Snapshot>>(text) : null;

    public Task<string?> GetData(string id) => Send(At($"/{Uri.EscapeDataString(id)}/data"), "load");

    public async Task<bool> Create(JObject body) =>
        await Send(At("").Method("POST").ContentType("application/json").Data(body.ToString(Formatting.None)), "save ")
        != null;

    public async Task<bool> Delete(string id) =>
        await Send(At($"/{Uri.EscapeDataString(id)}").Method("DELETE"), $"delete {id}") != null;

    /// <summary>Writes a snapshot over the profile's file and quits. A damaged one changes nothing.</summary>
    /// <param name="userID">The user id that replaces the snapshot's own.</param>
    public void Install(string text, string? userID = null)
    {
        try
        {
            var document = Json.Parse(text);
            if (userID != null)
            {
                document[nameof(Profile.UserID)] = userID;
                text = document.ToString(Formatting.Indented);
            }
        }
        catch (Exception ex) when (ex is JsonException or InvalidCastException)
        {
            JsonFailure.LogRefusal("[Snapshots] Failed to load", ex);
            return;
        }
        if (!profiles.LockCheats())
            return;

        // The next start would otherwise fill the snapshot up from the backups of the old profile.
        if (Persistence.Save(Profile.FILE_NAME, text))
            backups.ForEach(backup => Persistence.Delete(backup.Document));
        platform.Quit();
    }

    static async Task<string?> Send(Request request, string action)
    {
        var response = await request.Execute();
        Log.Info($"[Snapshots] Snapshot request: {response.Uri}");
        if (response.Result == RequestResult.Success)
            return response.Text;
        Log.Error($"[Snapshots] Failed to {action}: {response.Error}");
        return null;
    }

    Request At(string path) => new($"{servers.Get(SnapshotsServerURL)}/api/v2/prefabs{path}");
}
