/*
 * Builds a debug menu on top of NotificationManager, with a dropdown of the producers' keys for
 * sending a single test. The buttons call the manager directly, so they change the same profile
 * entries and pending notifications as its timed planning.
 */
namespace Game.Services.Notifications;

/// <summary>Debug controls that send, plan, cancel and list notifications.</summary>
sealed class NotificationCheats(NotificationManager manager, EventDispatcher dispatcher) : ICheatProvider
{
    public int Priority => 3000;

    public IEnumerable<CheatList> Cheats => [new("Notification", 1100, CreateItems())];

    CheatItem[] CreateItems()
    {
        var keys = manager.Producers.SelectMany(producer => producer.NotificationKeys).ToList();
        // Without this return, keys[0] below would throw on an empty list.
        if (keys.Count == 0)
            return [new CheatItem.Text("No notifications")];
        var selected = new CheatItem.Dropdown(keys, keys[0], key => key);
        return
        [
            new CheatItem.GroupH(selected, new CheatItem.Button(">", () => Test(selected.Value))),
            CheatItem.Button.Do("Schedule All", ScheduleAll),
            CheatItem.Button.Do("Reset push", manager.Cleanup),
            CheatItem.Button.Do("Inspect", Inspect),
        ];
    }

    /// <summary>
    /// The delay holds only until the game resumes, since the manager then cleans up and plans
    /// again at once.
    /// </summary>
    CheatAction Test(string key)
    {
        manager.Send(manager.Build(key));
        manager.Schedule(NotificationManager.SCHEDULING_INTERVAL); // The next plan would cancel the test.

        // A desktop shows notifications only while the game is open, so it is minimized by hand.
        return Device.Mobile ? CheatAction.Quit : CheatAction.Hide;
    }

    void ScheduleAll()
    {
        // Send only adds entries, so without the cleanup the old plan would remain beside the new
        // one.
        manager.Cleanup();
        manager.Send(manager.Build());
    }

    void Inspect()
    {
        // Shown changes only when the manager cleans up, so an entry whose time has just passed
        // can still be listed.
        var lines = manager
            .Profile.Notifications.Where(entry => !entry.Shown)
            .Select(entry => $"ID: {entry.ID} |\t{Time.Format(entry.Timestamp, TimeFormat.g)}");
        dispatcher.Dispatch(
            new CheatEvent(CheatEvent.SHOW_INFO, string.Join('\n', lines.DefaultIfEmpty("List is empty")))
        );
    }
}
