namespace Game.Ports;

/// <summary>Accepts handlers of news links that are not bound in the project's container.</summary>
public interface IMailBoxManager
{
    void Register(INewsMessageHandler handler);

    void Unregister(INewsMessageHandler handler);
}
