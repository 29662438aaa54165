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
                    Button("Update", () => id.Value = UpdateUserID()),
                    Button("Unset", () => id.Value = UnsetUserID())
                ).SetTitle("User ID"),
                new CheatItem.GroupH(
                    Button("Copy", () => platform.Clipboard = manager.DebugJson),
                    Button("Reset", Reset)
                ).SetTitle("Profile")
            );
        }
    }

    /// <summary>Gives the profile a new random user id and returns it.</summary>
    public string UpdateUserID()
    {
        var userID = Guid.NewGuid().ToString();
        settings.Set(Profile.ID_KEY, userID);
        return SwitchUser(userID);
    }

    /// <summary>Gives the profile the device's own id and returns it.</summary>
    public string UnsetUserID()
    {
        settings.Remove(Profile.ID_KEY);
        return SwitchUser(Device.UserID);
    }

    static CheatItem.Button Button(string label, Action action) => new(label, () =>
        {
            action();
            return CheatAction.None;
        });

    string SwitchUser(string userID)
    {
        settings.Save();
        manager.Profile.UserID = userID;
        manager.Save();
        return userID;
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
