using Game.Services.Campaigns;
using Newtonsoft.Json;

namespace Game.Services.PrivacyPolicy;

[ECSupertype("ExtendedPrivacyPolicy")]
sealed class ExtendedPrivacyPolicyConfig : ECConfig
{
    /// <summary>The address of the policy's web page. Without one, the window shows no links.</summary>
    [JsonProperty("PrivacyPolicyUrl")]
    public string PrivacyPolicyUrl { get; init; } = "";

    [JsonProperty("WindowTemplate"), Names(typeof(Component))]
    public AssetReference? WindowTemplate { get; init; }

    [JsonProperty("ShowCloseButton")]
    public bool ShowCloseButton { get; init; }

    /// <summary>Only profiles created before this Unix time see the window. The default is 2026-04-01.</summary>
    [JsonProperty("InstallCutoffUnixTimestamp")]
    public int InstallCutoffUnixTimestamp { get; init; } = 1_775_001_600;

    public override Type ProfileType => typeof(ExtendedPrivacyPolicyProfile);
    public override Type RecordType => typeof(ExtendedPrivacyPolicyRecord);
    public override Type ModelType => typeof(ExtendedPrivacyPolicyModel);
}

[JsonPolymorph]
sealed class ExtendedPrivacyPolicyRecord(string id) : ECRecord(id)
{
    [JsonProperty("IsShown")]
    public bool IsShown
    {
        get;
        private set => Set(ref field, value);
    }

    public void MarkShown() => IsShown = true;
}

[JsonPolymorph]
sealed class ExtendedPrivacyPolicyProfile : ECProfile<ExtendedPrivacyPolicyRecord>
{
    public bool HasShownAny() => Records.Exists(record => record.IsShown);
}
