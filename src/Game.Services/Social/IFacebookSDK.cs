namespace Game.Services.Social;

/// <summary>
/// The social network's client. Bind an implementation to offer the sign-in. Callbacks run on the main loop.
/// </summary>
public interface IFacebookSDK
{
    string AppID { get; }

    /// <summary>The application's client token.</summary>
    string Token { get; }
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    /// <summary>The account id in the current access token.</summary>
    string? TokenUserID { get; }

    /// <summary>The account after a limited login, if the client holds one.</summary>
    FacebookAccount? CurrentAccount { get; }

    /// <param name="onFinished">Called on success and on failure; see <see cref="IsInitialized"/>.</param>
    /// <param name="onGameShown">Called when the client's own screens cover (false) or uncover the game.</param>
    void Initialize(Action onFinished, Action<bool> onGameShown);

    /// <summary>Sets the game's user id, which is sent with the client's events.</summary>
    void SetUserID(string userID);

    void SetAutoLogAppEvents(bool isEnabled);

    /// <summary>Allows or forbids tracking by advertisers.</summary>
    void SetTracking(bool isEnabled);

    void Login(IReadOnlyList<string> permissions, bool isLimited, Action<FacebookResult> onResult);

    void Logout();

    /// <summary>Sends a GET request to the network's graph.</summary>
    void Get(string query, Action<FacebookResult> onResult);

    void LogAppEvent(string name, IReadOnlyDictionary<string, object?>? parameters);

    void LogPurchase(float price, string currency, IReadOnlyDictionary<string, object?> parameters);
}

public sealed record FacebookAccount(string UserID, string? Name, string? LastName, string? Email);

/// <param name="Error">Empty on success.</param>
public sealed record FacebookResult(string Text = "", string Error = "", bool IsCancelled = false);
