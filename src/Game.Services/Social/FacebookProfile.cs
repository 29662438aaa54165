using Newtonsoft.Json;

namespace Game.Services.Social;

/// <summary>The player's Facebook account.</summary>
[JsonPolymorph]
public sealed class FacebookProfile : ProfileRecord, ISocialProfile
{
    const int MaxNameLength = 50;

    [JsonProperty("ID")]
    public string? ID { get; private set; }

    [JsonProperty("FirstName")]
    public string? FirstName
    {
        get;
        private set => field = Truncate(value);
    }

    [JsonProperty("LastName")]
    public string? LastName
    {
        get;
        private set => field = Truncate(value);
    }

    [JsonProperty("Email")]
    public string? Email { get; private set; }

    [JsonProperty("Connected")]
    public bool Connected { get; private set; }

    /// <summary>Whether the account was connected through the login that does not allow tracking.</summary>
    [JsonProperty("LimitedLogin")]
    public bool LimitedLogin { get; private set; }

    public string SocialNetwork => "facebook";
    public string? SocialID => Connected ? ID : null;
    public string FullName => $"{FirstName} {LastName}";

    public bool IsSupported(string platform) => true;

    /// <summary>Returns the address of the account's picture.</summary>
    public string GetAvatar(IFacebookSDK sdk) =>
        $"https://graph.facebook.com/{ID}/picture?width=128&height=128&type=square&access_token={sdk.AppID}|{sdk.Token}";

    public void Connect(string? id, string? firstName, string? lastName, string? email, bool isLimitedLogin)
    {
        ID = id;
        FirstName = firstName;
        LastName = lastName;
        Email = email;
        Connected = true;
        LimitedLogin = isLimitedLogin;
        SetDirty();
    }

    /// <summary>Forgets the names, but keeps the id and the e-mail address.</summary>
    public void Disconnect()
    {
        FirstName = LastName = null;
        Connected = false;
        SetDirty();
    }

    void ISocialProfile.Reset()
    {
        ID = FirstName = LastName = Email = null;
        Connected = false;
    }

    static string? Truncate(string? name) => name?.Length > MaxNameLength ? name[..MaxNameLength] : name;
}
