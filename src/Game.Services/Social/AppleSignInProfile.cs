using Newtonsoft.Json;

namespace Game.Services.Social;

/// <summary>The player's Apple account. The device's own sign-in is in its settings; this record travels.</summary>
[JsonPolymorph]
public sealed class AppleSignInProfile : ProfileRecord, ISocialProfile
{
    static readonly string[] SUPPORTED_PLATFORMS = [Device.IOS];

    [JsonProperty("ID")]
    public string? ID { get; private set; }

    [JsonProperty("Connected")]
    public bool Connected { get; private set; }

    public string SocialNetwork => "apple";
    public string? SocialID => Connected ? ID : null;
    public string? FirstName => null;
    public string? LastName => null;
    public string? Email => null;

    public bool IsSupported(string platform) => SUPPORTED_PLATFORMS.Contains(platform);

    public void Connect(string id)
    {
        ID = id;
        Connected = true;
        SetDirty();
    }

    public void Disconnect()
    {
        Connected = false;
        SetDirty();
    }

    void ISocialProfile.Reset()
    {
        ID = null;
        Connected = false;
    }
}
