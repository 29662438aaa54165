namespace Game.Home;

/// <summary>The model of an event's main window. Showing it opens the events tab behind it.</summary>
public abstract class EventTabWindowModel(string? template = null) : WindowModel(template)
{
    /// <summary>Whether the window refuses to be closed by a switch to another tab.</summary>
    public bool Locked { get; set; }
}

/// <summary>A window that opens first on the home screen, while all other queued windows wait.</summary>
public interface IMetaEventTabQueueActionProvider
{
    bool IsActive { get; }

    /// <summary>Shows the window and completes when it has closed.</summary>
    Task Show(CancellationToken ct);
}

public interface IEventTabManager
{
    /// <inheritdoc cref="TabPage.Show"/>
    Task Show(WindowModel? window = null);
    Task Hide();
}

public static class MetaNotifyEvent
{
    /// <summary>The events tab has been unlocked.</summary>
    public const string CHANGED = "MetaNotifyEvent.CHANGED";
}
