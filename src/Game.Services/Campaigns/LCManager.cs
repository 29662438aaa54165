using Game.Services.Campaigns.Loading;
using Game.Services.Kestrane;

namespace Game.Services.Campaigns;

/// <summary>Runs the loadable campaigns: timed events, competitions, offers and news.</summary>
public sealed class LCManager(LCSettings settings, LCLoader loader, LCTracker tracker, IProfileManager profileManager)
    : ContentManager<LCConfig, LCRecord>,
        IInjectionProvider
{
    /// <summary>Only admin builds have it.</summary>
    [Inject(Optional = true)]
    readonly IAutomationEnvironment? _automation = null;

    protected override ContentSettings Settings => settings;
    protected override ContentLoader Loader => loader;
    protected override ContentProfile<LCRecord> Profile => profileManager.Get<LCProfile>();

    protected override IEnumerable<Campaign> Campaigns =>
        _automation?.GetBool(AutomationParameters.NO_LIVEOPS) == true
            ? []
            : KestraneManager.Manifest.GetLoadableCampaigns();

    public IEnumerable<IUIModuleInjection> GetInjections(string context) =>
        GetModels<IInjectionProvider>().SelectMany(model => model.GetInjections(context));

    protected override void TrackStep(string step, Campaign campaign) => tracker.Track(step, campaign);

    protected override void Log(string message) => Engine.Log.Info($"[LC] {message}");

    protected override void LogWarning(string message) => Engine.Log.Warning($"[LC] {message}");
}

public sealed class LCLoader(LCSettings settings, LCTracker tracker) : ContentLoader
{
    public override string Type => "LC";
    public override string Root => "LoadableContent";

    protected override void Track(string step, Campaign campaign) => tracker.Track(step, campaign);

    protected override Type? FindConfigClass(string campaignType) =>
        LCConfiguration.Classes.GetValueOrDefault(settings.GetSupertype(campaignType));
}

public sealed class LCTracker(QMX qmx) : ContentTracker(qmx)
{
    protected override string GetEvent(string step) => $"lc_{step}";
}
