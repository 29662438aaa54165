/*
 * Tests the Facebook and Apple sign-ins with scripted clients in place of the platform ones.
 * Callback results and the signals caught by Listen go into the same list, so the assertions check
 * their order as well as their number. The scripted clients answer within the call, so most
 * results can be checked straight after it. One client instance is bound for all starts of an
 * installation and thus keeps its state across restarts, as a real account would.
 */
using Game.Services.Social;
using Xunit;

namespace Game.Services.Tests.Social;

public sealed class SignInTests
{
    [Fact]
    public void Without_clients_both_sign_ins_fail_silently()
    {
        using var player = new Player();
        var heard = player.Host.Listen();
        player.Host.Get<IFacebookManager>().Login(() => heard.Add("success"), _ => heard.Add("failure"));
        player.Host.Get<AppleSignInManager>().Login("test", isSignedIn => heard.Add($"{isSignedIn}"));
        player.Host.Get<AppleSignInManager>().Logout();
        // The list holds just the two callback results, so neither the failures nor the logout
        // without a login raised a signal.
        Assert.Equal(["failure", "False"], heard);
    }

    [Fact]
    public void A_facebook_account_is_connected_refreshed_at_the_next_start_and_disconnected()
    {
        var sdk = new ScriptedFacebook();
        using var game = new Installation(project => project.Bind(sdk));
        var heard = game.Start().Host.Listen();
        // An error text would land in the same list through heard.Add and break the comparison.
        game.Host.Get<IFacebookManager>().Login(() => heard.Add("success"), heard.Add);
        Assert.Equal(["success", FacebookEvent.LOGIN, SocialEvent.LOGIN], heard);

        // The client is still logged in at the next start, so the profile is fetched again. The
        // new name of 60 characters is cut to 50.
        sdk.FirstName = new('a', 60);
        var profile = game.Start().Host.Get<IProfileManager>().Get<FacebookProfile>();
        Assert.Equal(("7", 50), (profile.SocialID, profile.FirstName!.Length));

        heard = game.Host.Listen();
        game.Host.Get<IFacebookManager>().Login(() => heard.Add("success"), heard.Add);
        game.Host.Step();
        game.Host.Get<IFacebookManager>().Logout();
        // Logging in while already connected calls back at once but raises no second login signal.
        Assert.Equal(["success", FacebookEvent.LOGOUT, SocialEvent.LOGOUT], heard);
        // Logout clears SocialID, which marks the connection, while ID and Email stay in the
        // profile.
        Assert.Equal((null, "7", "a@b.test", false), (profile.SocialID, profile.ID, profile.Email, sdk.IsLoggedIn));
    }

    /// <summary>
    /// A blank user id counts as a login for the client, so the manager has to reject it and log
    /// the client out again. A null id is a cancelled dialog. The limited login succeeds and takes
    /// its name from CurrentAccount, since the query would have given "Ada".
    /// </summary>
    [Theory]
    [InlineData(" ", false, "Facebook user ID is null or empty", null)]
    [InlineData(null, false, "cancelled", null)]
    [InlineData("7", true, "success", "Display Name")]
    public void A_facebook_login_ends_in_exactly_one_callback(
        string? tokenUser,
        bool isLimited,
        string outcome,
        string? name
    )
    {
        var sdk = new ScriptedFacebook { TokenUserID = tokenUser };
        using var player = new Player(project => project.Bind(sdk));
        var manager = player.Host.Get<FacebookManager>();
        var outcomes = new List<string>();
        manager.IsLimitedLogin = isLimited;
        manager.Login(() => outcomes.Add("success"), outcomes.Add);

        Assert.Equal([outcome], outcomes);
        Assert.Equal(
            (name, name != null),
            (player.Host.Get<IProfileManager>().Get<FacebookProfile>().FirstName, sdk.IsLoggedIn)
        );
    }

    [Fact]
    public void An_apple_account_signs_in_silently_once_and_is_dropped_when_it_is_revoked()
    {
        var client = new ScriptedApple();
        using var game = new Installation(project => project.Bind(client));
        var manager = game.Start().Host.Get<AppleSignInManager>();
        var heard = game.Host.Listen();
        manager.Login("test", isSignedIn => heard.Add($"{isSignedIn}"));
        // This first login gives its callback and no login signal, unlike the one after the
        // revocation below.
        Assert.Equal(["True"], heard);
        Assert.Equal("apple-7", manager.Profile.SocialID);

        // Revocation is tested in two ways: here the state is found at the next start, and further
        // down the event arrives while the game runs.
        client.State = AppleCredentialState.Revoked;
        manager = game.Start().Host.Get<AppleSignInManager>();
        Assert.Equal((false, null), (manager.IsConnected, manager.Profile.SocialID));

        heard = game.Host.Listen();
        manager.Login("test", _ => { });
        // The scripted login ignores State, so the account is connected again by now and the event
        // has something to drop.
        client.Revoke();
        Assert.Equal([SocialEvent.LOGIN, SocialEvent.LOGOUT], heard);
    }

    sealed class ScriptedFacebook : IFacebookSDK
    {
        public string FirstName { get; set; } = "Ada";
        public string AppID => "app";
        public string Token => "token";
        public bool IsInitialized => true;
        public bool IsLoggedIn { get; private set; }
        public string? TokenUserID { get; init; } = "7";
        /// <summary>
        /// The name differs from the one that Get returns, so a test can tell which source the
        /// manager used.
        /// </summary>
        public FacebookAccount CurrentAccount => new("7", "Display Name", "Name", null);

        public void Initialize(Action onFinished, Action<bool> onGameShown) => onFinished();

        public void SetUserID(string userID) { }

        public void SetAutoLogAppEvents(bool isEnabled) { }

        public void SetTracking(bool isEnabled) { }

        public void Login(IReadOnlyList<string> permissions, bool isLimited, Action<FacebookResult> onResult)
        {
            // Only a null id means a cancelled login. A blank one still reports success, which
            // leaves the check to the manager.
            IsLoggedIn = TokenUserID != null;
            onResult(IsLoggedIn ? new() : new(Error: "cancelled", IsCancelled: true));
        }

        public void Logout() => IsLoggedIn = false;

        /// <summary>
        /// The query is ignored, but the name is read at each call, so a test can change it between
        /// two starts.
        /// </summary>
        public void Get(string query, Action<FacebookResult> onResult) =>
            onResult(new($$"""{"id":"7","first_name":"{{FirstName}}","email":"a@b.test"}"""));

        public void LogAppEvent(string name, IReadOnlyDictionary<string, object?>? parameters) { }

        public void LogPurchase(float price, string currency, IReadOnlyDictionary<string, object?> parameters) { }
    }

    sealed class ScriptedApple : IAppleSignInClient
    {
        public event Action<string>? CredentialsRevoked;

        public AppleCredentialState State { get; set; } = AppleCredentialState.Authorized;

        public void Revoke() => CredentialsRevoked?.Invoke("test");

        public void Update() { }

        public void Login(Action<AppleCredential> onSuccess, Action<AppleError> onError) =>
            onSuccess(new(AppleCredentialKind.AppleID, "apple-7"));

        /// <summary>
        /// The credential kind differs from that of Login while the user is the same, so both paths
        /// lead to "apple-7".
        /// </summary>
        public void QuickLogin(Action<AppleCredential> onSuccess, Action<AppleError> onError) =>
            onSuccess(new(AppleCredentialKind.Password, "apple-7"));

        public void GetCredentialState(
            string userID,
            Action<AppleCredentialState> onSuccess,
            Action<AppleError> onError
        ) => onSuccess(State);
    }
}
