namespace Game.Services.Social;

/// <summary>Connects the player's Apple account. Without a client, every login fails.</summary>
[Setup(Dependency = [SetupID.GDPR, SetupID.Profile, SetupID.PushNotifications])]
public sealed class AppleSignInManager(
    EventDispatcher dispatcher,
    IProfileManager profiles,
    ISettings settings,
    [Inject(Optional = true)] IAppleSignInClient? client = null
) : ISetupable, ITick, IDisposable
{
    public const string PREFS_ID_KEY = "Apple.ID";
    public const string QUICK_LOGIN_PLAYER_PREFS_KEY = "Apple.QuickLoginChecked";

    const string Tag = "[AppleSignInManager]";

    /// <summary>Whether signing in is possible on this device. Hide the button otherwise.</summary>
    public bool IsAvailable => client != null;

    /// <summary>The id with which this device is signed in, or <c>null</c>.</summary>
    public string? ID => settings.GetText(PREFS_ID_KEY) is { Length: > 0 } id ? id : null;

    public bool IsConnected => ID != null;
    public AppleSignInProfile Profile => profiles.Get<AppleSignInProfile>();

    public Task<bool> Setup()
    {
        if (client == null)
            return Task.FromResult(true);
        client.CredentialsRevoked += OnCredentialsRevoked;

        // The quick login runs only once per device, or it would undo a logout at every start.
        if (settings.GetInt(QUICK_LOGIN_PLAYER_PREFS_KEY) == 0)
            QuickLogin(OnQuickLoginAnswered);
        else
            CheckCredentialStatusForUserId();
        return Task.FromResult(true);
    }

    public void Tick(float dt) => client?.Update();

    /// <param name="callback">Receives whether the player is now signed in.</param>
    public void Login(string source, Action<bool> callback)
    {
        if (client == null)
        {
            Log.Info($"{Tag} The sign-in client is missing");
            callback(false);
            return;
        }
        client.Login(
            credential =>
            {
                Log.Info($"{Tag} Success credential = {credential}");
                if (credential is not { Kind: AppleCredentialKind.AppleID, UserID: { Length: > 0 } id })
                {
                    Fail("Can't cast user id", callback);
                    return;
                }
                HandleConnect(id, source);
                callback(true);
            },
            error => Fail($"Error while trying to get credential state: '{error.Code}', '{error}'", callback)
        );
    }

    public void Logout() => HandleDisconnect();

    public void Dispose() => client?.CredentialsRevoked -= OnCredentialsRevoked;

    static string Describe(AppleError error) => $"'{error.Code}', '{error.FailureReason}', {error.Description}";

    void QuickLogin(Action<bool> callback) =>
        client!.QuickLogin(
            credential =>
            {
                if (credential is not { Kind: not AppleCredentialKind.Unknown, UserID: { Length: > 0 } id })
                {
                    Log.Warning($"{Tag} Can't cast user id");
                    callback(false);
                    return;
                }
                HandleConnect(id, "startup");
                callback(true);
            },
            error => Fail($"Error while trying to perform QuickLogin: {Describe(error)}", callback)
        );

    void OnQuickLoginAnswered(bool isSignedIn)
    {
        settings.Set(QUICK_LOGIN_PLAYER_PREFS_KEY, 1);
        if (!isSignedIn)
            CheckCredentialStatusForUserId();
    }

    void CheckCredentialStatusForUserId()
    {
        if (ID is not { } id)
            return;
        client!.GetCredentialState(
            id,
            state =>
            {
                if (state is AppleCredentialState.Revoked or AppleCredentialState.NotFound)
                    HandleDisconnect();
            },
            error => Fail($"Error while trying to get credential state: {Describe(error)}", null)
        );
    }

    void OnCredentialsRevoked(string text)
    {
        Log.Info($"{Tag} Apple credentials revoked: '{text}'");
        HandleDisconnect();
    }

    void Fail(string warning, Action<bool>? callback)
    {
        Log.Warning($"{Tag} {warning}");
        HandleDisconnect();
        callback?.Invoke(false);
    }

    void HandleConnect(string id, string source)
    {
        Log.Info($"{Tag} HandleConnect. ID = {ID}, id = {id}");
        if (id == ID)
            return;
        Log.Info($"{Tag} HandleConnect ID: '{id}', source: '{source}'");
        settings.Set(PREFS_ID_KEY, id);
        settings.Save();
        Profile.Connect(id);
        dispatcher.Dispatch(new SignalEvent(SocialEvent.LOGIN));
    }

    void HandleDisconnect()
    {
        Log.Info($"{Tag} HandleDisconnect. IsConnected = {IsConnected}");
        if (!IsConnected)
            return;
        settings.Remove(PREFS_ID_KEY);
        settings.Save();
        Profile.Disconnect();
        dispatcher.Dispatch(new SignalEvent(SocialEvent.LOGOUT));
    }
}
