using Newtonsoft.Json;

namespace Game.Services.Social;

/// <summary>Connects the player's Facebook account.</summary>
public interface IFacebookManager
{
    /// <summary>Whether signing in is possible on this device. Hide the button otherwise.</summary>
    bool IsAvailable { get; }

    /// <summary>Signs in. Exactly one of the callbacks is called; the second receives a message.</summary>
    void Login(Action? onSuccess, Action<string>? onFailure);

    void Logout();

    void Track(string name, IReadOnlyDictionary<string, object?>? parameters);

    void TrackPurchase(float price, string currency, string productID, string transactionID);
}

/// <summary>Signals that are each followed by the <see cref="SocialEvent"/> of the same name.</summary>
public static class FacebookEvent
{
    public const string LOGIN = "FacebookEvent.LOGIN";
    public const string LOGOUT = "FacebookEvent.LOGOUT";
}

/// <inheritdoc cref="IFacebookManager"/>
/// <param name="sdk">The network's client. Without one, nobody can sign in.</param>
[Setup(Grant = [SetupID.Facebook], Dependency = [SetupID.Profile, SetupID.GDPR])]
sealed class FacebookManager(
    EventDispatcher dispatcher,
    IProfileManager profiles,
    Loop loop,
    IDiagnostics diagnostics,
    [Inject(Optional = true)] IFacebookSDK? sdk = null
) : IFacebookManager, ISetupable
{
    static readonly string[] Permissions = ["public_profile", "email"];
    static readonly string[] LimitedPermissions = [.. Permissions, "user_friends"];

    public bool IsAvailable => sdk is { IsInitialized: true };

    /// <summary>Whether new sign-ins use the login that does not allow tracking.</summary>
    public bool IsLimitedLogin { get; set; }

    FacebookProfile Profile => profiles.Get<FacebookProfile>();

    /// <summary>Always succeeds, so that nothing waits for a network that is absent or failing.</summary>
    public Task<bool> Setup()
    {
        if (sdk == null)
            return Task.FromResult(true);
        var done = new TaskCompletionSource<bool>();
        Log.Info("[Facebook] Initialize!");
        sdk.Initialize(() => OnInitialized(() => done.TrySetResult(true)), isShown => loop.TimeScale = isShown ? 1 : 0);
        return done.Task;
    }

    public void Login(Action? onSuccess, Action<string>? onFailure)
    {
        if (sdk is not { IsInitialized: true })
        {
            onFailure?.Invoke("Facebook is not available");
            return;
        }
        if (sdk.IsLoggedIn)
        {
            Log.Info("[Facebook] Login: skipped - already logged in!");
            if (Profile.Connected)
                loop.Context.Post(_ => onSuccess?.Invoke(), null);
            else if (IsLimitedLogin)
                LimitedLogin(onSuccess, onFailure);
            else
                LoadUserProfile(onSuccess, onFailure);
        }
        else if (IsLimitedLogin)
        {
            Log.Info("[Facebook] Login: is limited");
            LimitedLogin(onSuccess, onFailure);
        }
        else
            sdk.Login(Permissions, isLimited: false, result => OnLoginResult(result, onSuccess, onFailure));
    }

    [EventHandler(ApplicationEventSignal.CLEANUP)]
    public void Logout()
    {
        Profile.Disconnect();
        TagReports();
        if (sdk is { IsInitialized: true, IsLoggedIn: true })
            LogoutClient();
        Raise(FacebookEvent.LOGOUT, SocialEvent.LOGOUT);
    }

    public void Track(string name, IReadOnlyDictionary<string, object?>? parameters)
    {
        if (IsAvailable)
            sdk!.LogAppEvent(name, parameters);
    }

    public void TrackPurchase(float price, string currency, string productID, string transactionID)
    {
        if (IsAvailable)
            sdk!.LogPurchase(
                price,
                currency,
                new Dictionary<string, object?>
                {
                    ["client_manual"] = true,
                    ["product_id"] = productID,
                    ["transaction_id"] = transactionID,
                }
            );
    }

    static User? ParseUser(string text)
    {
        try
        {
            return Json.Deserialize<User>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Reads the account again if the client is still signed in, so that its names are current.</summary>
    void OnInitialized(Action finish)
    {
        if (Device.Mobile)
            sdk!.SetAutoLogAppEvents(false);
        if (!sdk!.IsInitialized)
        {
            Log.Info("[Facebook] Initialization failure!");
            finish();
            return;
        }
        Log.Info("[Facebook] Initialization success!");
        sdk.SetUserID(profiles.UserID);
        TagReports();
        if (!sdk.IsLoggedIn)
        {
            finish();
            return;
        }
        var isLimited = IsLimitedLogin || Profile.LimitedLogin;
        Log.Info("[Facebook] Login: skipped - already logged in!");
        Log.Info($"[Facebook] Login: skipped - {(isLimited ? "LimitedLogin" : "LoadUserProfile")}!");
        if (isLimited)
            ReadLimitedProfile(finish);
        else
            LoadUserProfile(finish, _ => finish());
    }

    void OnLoginResult(FacebookResult result, Action? onSuccess, Action<string>? onFailure)
    {
        if (!sdk!.IsLoggedIn)
        {
            if (result.IsCancelled)
                Log.Info($"[FacebookSDK] Login cancelled: {result.Error}");
            else
                Log.Warning($"[FacebookSDK] Login failure: {result.Error}");
            onFailure?.Invoke(result.Error);
        }
        else if (string.IsNullOrWhiteSpace(sdk.TokenUserID))
        {
            LogoutClient();
            onFailure?.Invoke("Facebook user ID is null or empty");
        }
        else
        {
            Log.Info($"[FacebookSDK] Login success - User ID: {sdk.TokenUserID}");
            LoadUserProfile(onSuccess, onFailure);
        }
    }

    void LoadUserProfile(Action? onSuccess, Action<string>? onFailure) =>
        sdk!.Get("me?fields=id,first_name,last_name,email", result =>
        {
            if (result.Error != "" || ParseUser(result.Text) is not { ID.Length: > 0 } user)
            {
                onFailure?.Invoke(result.Error == "" ? "The reply holds no account" : result.Error);
                return;
            }

            // The rest of the reply is personal data, which stays out of the log.
            Log.Info($"[Facebook] API: Load user profile: {user.ID}");
            Profile.Connect(user.ID, user.FirstName, user.LastName, user.Email, isLimitedLogin: false);
            TagReports();
            onSuccess?.Invoke();
            Raise(FacebookEvent.LOGIN, SocialEvent.LOGIN);
        });

    void LimitedLogin(Action? onSuccess, Action<string>? onFailure)
    {
        Log.Info("[Facebook] Limited login: retrieving profile from Facebook SDK");
        try
        {
            sdk!.Login(LimitedPermissions, isLimited: true, OnResult);
        }
        catch (Exception ex)
        {
            Log.Info($"[Facebook] Limited login failed: {ex.Message}");
            onFailure?.Invoke(ex.Message);
        }

        void OnResult(FacebookResult result)
        {
            if (sdk!.IsLoggedIn)
            {
                ReadLimitedProfile(onSuccess);
                return;
            }
            Log.Info($"[Facebook] Login failed: {result.Error}");
            onFailure?.Invoke(result.Error);
        }
    }

    void ReadLimitedProfile(Action? onSuccess)
    {
        if (sdk!.CurrentAccount is { } account)
        {
            Log.Info($"[Facebook] Logged in! ID: {account.UserID}, Name: {account.Name}");
            Profile.Connect(account.UserID, account.Name, account.LastName, account.Email, isLimitedLogin: true);
        }
        else
            Log.Info("[Facebook] Profile is null, check result.AuthenticationToken");
        Raise(FacebookEvent.LOGIN, SocialEvent.LOGIN);
        onSuccess?.Invoke();
    }

    void LogoutClient()
    {
        Log.Info("[FacebookSDK] Logout");
        sdk!.Logout();
    }

    void TagReports() => diagnostics.SetTag("FacebookID", Profile.SocialID ?? "Unknown");

    void Raise(string own, string social)
    {
        dispatcher.Dispatch(new SignalEvent(own));
        dispatcher.Dispatch(new SignalEvent(social));
    }

    sealed record User(
        [property: JsonProperty("id")] string? ID,
        [property: JsonProperty("first_name")] string? FirstName,
        [property: JsonProperty("last_name")] string? LastName,
        [property: JsonProperty("email")] string? Email
    );
}
