namespace Core.Support;

/// <summary>Opens customer support.</summary>
public interface IZendeskManager
{
    /// <summary>Whether the game has a support desk. Hide the help buttons otherwise.</summary>
    bool IsAvailable { get; }

    /// <summary>Opens a conversation with support.</summary>
    void CreateTicket();

    /// <summary>Opens the help center.</summary>
    void OpenHelp();

    bool HasNewSupportMessages();
}

public static class ZendeskEventSignal
{
    /// <summary>Raised when support has written back.</summary>
    public const string REQUEST_UPDATE = "ZendeskEventSignal.REQUEST_UPDATE";
}

/// <summary>Provides the name that the player has chosen.</summary>
public interface INicknameProvider
{
    string Nickname { get; }
}
