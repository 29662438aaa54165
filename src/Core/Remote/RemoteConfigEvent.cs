namespace Core.Remote;

/// <summary>Raised when the server's values may have changed.</summary>
public static class RemoteConfigEvent
{
    public const string UPDATE = "RemoteConfigEvent.UPDATE";
}
