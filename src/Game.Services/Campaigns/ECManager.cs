using Game.Services.Campaigns.Loading;
using Game.Services.Kestrane;

namespace Game.Services.Campaigns;

/// <summary>Runs the extended campaigns: permanent and day-based features.</summary>
public sealed class ECManager(ECSettings settings, ECLoader loader, ECTracker tracker, IProfileManager profileManager)
    : ContentManager<ECConfig, ECRecord>,
        ICheatProvider
{
    const string PrivacyProfile = "ExtendedPrivacyPolicyProfile";

    public int Priority => 0;

    public IEnumerable<CheatList> Cheats =>
        [new("Extended Content", 120, new CheatItem.Button("Reset Privacy Policy shown", () =>
                {
                    ResetPrivacyPolicyShown();
                    return CheatAction.None;
                }))];

    protected override ContentSettings Settings => settings;
    protected override ContentLoader Loader => loader;
    protected override ContentProfile<ECRecord> Profile => profileManager.Get<ECProfile>();
    protected override IEnumerable<Campaign> Campaigns => KestraneManager.Manifest.GetExtendedCampaigns();

    public bool ResetPrivacyPolicyShown()
    {
        if (Profile.Get(PrivacyProfile) is not { } family)
        {
            LogWarning($"[Cheat] {PrivacyProfile} not found in EC profile");
            return false;
        }
        family.Clear();
        Log($"[Cheat] {PrivacyProfile} cleared");
        return true;
    }

    protected override void TrackStep(string step, Campaign campaign) => tracker.Track(step, campaign);

    protected override void Log(string message) => Engine.Log.Info($"[EC] {message}");

    protected override void LogWarning(string message) => Engine.Log.Warning($"[EC] {message}");
}

public sealed class ECLoader(ECSettings settings, ECTracker tracker) : ContentLoader
{
    public override string Type => "EC";
    public override string Root => "ExtendedContent";

    protected override void Track(string step, Campaign campaign) => tracker.Track(step, campaign);

    protected override Type? FindConfigClass(string campaignType) =>
        ECConfiguration.Classes.GetValueOrDefault(settings.GetSupertype(campaignType));
}

public sealed class ECTracker(QMX qmx) : ContentTracker(qmx)
{
    protected override string GetEvent(string step) => $"ec_{step}";
}
