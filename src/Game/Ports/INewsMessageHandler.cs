namespace Game.Ports;

/// <summary>Opens the event to which a news message links.</summary>
public interface INewsMessageHandler
{
    /// <summary>Returns whether the event with this ID is running.</summary>
    bool CanShow(string eventId);

    void Show(string eventId);
}
