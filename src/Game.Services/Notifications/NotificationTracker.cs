namespace Game.Services.Notifications;

sealed class NotificationTracker(QMX qmx)
{
    public void TrackPopup() => qmx.LogEvent("notification_popup_show");

    public void TrackPermission(bool isAllowed) =>
        qmx.LogEvent(isAllowed ? "notification_allow" : "notification_disallow");

    public void TrackAppOpen(string name) =>
        qmx.LogEvent("notification_app_open", new() { { "notification_name", name } });

    public void TrackAction(string action) => qmx.LogEvent("notification_action", new() { { "action", action } });
}
