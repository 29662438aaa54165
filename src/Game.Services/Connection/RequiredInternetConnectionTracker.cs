namespace Game.Services.Connection;

sealed class RequiredInternetConnectionTracker(QMX qmx)
{
    public const string SHOW_EVENT = "no_internet_connection_show";
    public const string RETRY_EVENT = "no_internet_connection_retry";
    public const string CLOSE_EVENT = "no_internet_connection_close";

    public void TrackShown(string source) => qmx.LogEvent(SHOW_EVENT, new() { { "source", source } });

    public void TrackRetry(bool isReachable, int count) =>
        qmx.LogEvent(
            RETRY_EVENT,
            new()
            {
                { "source", "button" },
                { "network_available", isReachable },
                { "retry_count", count },
            }
        );

    public void TrackClosed(string reason, float seconds, int count) =>
        qmx.LogEvent(
            CLOSE_EVENT,
            new()
            {
                { "reason", reason },
                { "duration_seconds", seconds },
                { "retry_count", count },
            }
        );
}
