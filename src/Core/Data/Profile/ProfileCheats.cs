namespace Core.Data;

/// <summary>Debug controls for changing the user id and resetting the profile.</summary>
public sealed class ProfileCheats(
    ProfileManager manager,
    ISettings settings,
    IPlatform platform,
    EventDispatcher dispatcher
) : ICheatProvider
{
    public int Priority => -9;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            var id = new CheatItem.Text(manager.UserID);
            yield return new CheatList(
                "!General",
                0,
                id,
                new CheatItem.GroupH(
                    Button("Copy", () => platform.Clipboard = id.Value),
                    Button("Update", () => Update(id)),
                    Button("Unset", () => Unset(id))
                ).SetTitle("User ID"),
                new CheatItem.GroupH(
                    Button("Copy", () => platform.Clipboard = manager.DebugJson),
                    Button("Reset", Reset)
                ).SetTitle("Profile")
            );
        }
    }

    static CheatItem.Button Button(string label, Action action) => new(label, () =>
        {
            action();
            return CheatAction.None;
        });

    void Update(CheatItem.Text id)
    {
        id.Value = Guid.NewGuid().ToString();
        settings.Set(Profile.ID_KEY, id.Value);
        SwitchUser(id.Value);
    }

    void Unset(CheatItem.Text id)
    {
        id.Value = Device.UserID;
        settings.Remove(Profile.ID_KEY);
        SwitchUser(id.Value);
    }

    void SwitchUser(string userID)
    {
        settings.Save();
        manager.Profile.UserID = userID;
        manager.Save();
    }

    /// <summary>Deletes all saved data and quits.</summary>
    void Reset()
    {
        if (!manager.Deactivate())
            return;
        dispatcher.Dispatch(new SignalEvent(ApplicationEventSignal.FLUSH));
        Persistence.DeleteDirectoryContent("");
        platform.Quit();
    }
}
