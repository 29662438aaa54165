using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Core.Admin.CheatItem;

namespace Game.Services.SaveSync;

/// <summary>Admin controls that inspect and reset the save sync of this device.</summary>
sealed class VaultrinCheats(
    VaultrinManager manager,
    VaultrinClient client,
    ProfileManager profiles,
    ProfileCheats users,
    IPlatform platform,
    EventDispatcher dispatcher
) : ICheatProvider
{
    public int Priority => 0;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            if (!manager.IsAvailable)
                yield break;
            var id = Button.Do(profiles.UserID, () => platform.Clipboard = profiles.UserID);
            yield return new(
                "Synchronization",
                400,
                new Button("Synchronize!", Synchronize),
                id,
                new GroupH(
                    Button.Do("Update", () => id.Label = users.UpdateUserID()),
                    Button.Do("Unset", () => id.Label = users.UnsetUserID()),
                    Button.Do("Copy", () => platform.Clipboard = id.Label)
                ),
                new GroupH(
                    Send("Enable", () => ToggleSynchro("enable")),
                    Send("Disable", () => ToggleSynchro("disable"))
                ),
                new GroupH(
                    Button.Do("Display", () => Show($"Device Profile:\n\n{profiles.DebugJson}")),
                    Button.Do("Delete", DeleteDeviceProfile)
                ).SetTitle("Device Profile"),
                new GroupH(
                    Send("Display", () => Display(client.GetState(), DescribeState)),
                    Send("Delete", () => Remove(client.DeleteState(), "Server profile"))
                ).SetTitle("Server Profile"),
                new GroupH(
                    Send("Display", () => Display(client.GetSynchro(), DescribeSynchro)),
                    Send("Delete", () => Remove(client.DeleteSynchro(), "Synchro profile"))
                ).SetTitle("Synchro Profile"),
                Send("Delete", () => Report(client.DeleteRegistration(), "Synchro profile", "deleted"))
            );
        }
    }

    static Button Send(string label, Func<Task> request) => Button.Do(label, () => request().Forget());

    static async Task<bool> Report(Task<Response> request, string subject, string outcome)
    {
        var response = await request;
        var isDone = response.Result == RequestResult.Success;
        if (isDone)
            Log.Info($"[Vaultrin] {subject} {outcome}!");
        else
            Log.Error($"[Vaultrin] {subject} is NOT {outcome}! Error: {response.Error}");
        return isDone;
    }

    static string? DescribeState(string text) =>
        Json.Deserialize<ServerState>(text) is { } state && !string.IsNullOrWhiteSpace(state.Id)
            ? $"""
                Server Profile: {state.Id}
                User   ID: {state.StateID}
                Vendor ID: {state.VendorID}
                Save   ID: {state.SaveID}
                Date: {state.Date}

                Linked:
                {state.ExtraID?.ToString(Formatting.Indented)}

                {Json.Indent(state.Data ?? "{}")}
                """
            : null;

    static string? DescribeSynchro(string text) =>
        Json.Deserialize<SynchroLookup>(text) is { Synchro: { } record } lookup
            ? $"""
                Synchro Profile: {record.Id} from {lookup.ServiceName?.ToUpperInvariant()}
                {record.Date}

                Linked: ({record.MainStateID})
                {record.States?.ToString(Formatting.Indented)}

                {Json.Indent(record.Data ?? "{}")}
                """
            : null;

    CheatAction Synchronize()
    {
        manager.ForcePush();
        return CheatAction.Hide;
    }

    Task ToggleSynchro(string action) => Report(client.ToggleVendor(action), "Synchronisation", $"{action}d");

    async Task Remove(Task<Response> request, string subject)
    {
        if (await Report(request, subject, "removed"))
            manager.Deactivate();
    }

    void DeleteDeviceProfile()
    {
        profiles.Cleanup();
        platform.Quit();
    }

    /// <param name="describe">Returns the text for a reply, or <c>null</c> to show the reply as it is.</param>
    async Task Display(Task<Response> request, Func<string, string?> describe)
    {
        Show("Loading...");
        var response = await request;
        Show(response.Result == RequestResult.Success ? describe(response.Text) ?? response.Text : response.Error);
    }

    void Show(string text) => dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, text));

    sealed record ServerState(
        string? Id,
        long SaveID,
        string? StateID,
        string? VendorID,
        JObject? ExtraID,
        string? Data,
        string? Date
    );

    sealed record SynchroLookup(SynchroRecord? Synchro, string? ServiceName);

    sealed record SynchroRecord(string? Id, JObject? States, string? MainStateID, string? Data, string? Date);
}
