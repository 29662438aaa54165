using Game.Ports;

namespace Game.Meta.RateUs;

static class RateUsInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<StorePageReview>();
        project.Bind<RateUsSettings>();
        project.Bind<RateUsTracker>();
        project.Bind<RateUsManager>().Eager();
    }
}

/// <summary>Asks for a rating on every fifth level at most. Without a store to rate in, it does nothing.</summary>
sealed class RateUsManager(
    DependencyContainer container,
    IStoreReview review,
    IProfileManager profiles,
    IProgressionManager progression,
    RequirementChecker checker,
    TriggerManager triggers,
    WindowManager windows,
    IRemoteConfigRepository remote
) : IRateUsManager, ICheatProvider, IDisposable
{
    const int LevelInterval = 5;
    const string AdminSource = "admin";

    IReadOnlyList<TriggerData> _boundTriggers = [];
    bool _isLoaded;
    bool _locked;

    public bool IsRated => Profile.IsRated;
    public int Priority => int.MaxValue;

    public IEnumerable<CheatList> Cheats =>
        review.IsAvailable
            ?
            [
                new(
                    "Debug",
                    Priority,
                    new CheatItem.GroupH(
                        CheatItem.Button.Do(
                            "Show Rate Us",
                            () => windows.Show(new RateUsWindowModel(AdminSource)),
                            CheatAction.Hide
                        ),
                        CheatItem.Button.Do(
                            "Try Show Rate Us",
                            () => TryShowWindow(AdminSource).Forget(),
                            CheatAction.Hide
                        )
                    )
                ),
            ]
            : [];

    RateUsProfile Profile => profiles.Get<RateUsProfile>();

    // Resolved on demand, so that a game without a store page never reads the file.
    RateUsSettings Settings => container.Get<RateUsSettings>();
    bool IsLevelDue =>
        review.IsAvailable
        && progression.GlobalLevelID % LevelInterval == 0
        && progression.GlobalLevelID != Profile.LastShownLevel;
    bool MeetsRequirements => !Settings.Config.IsDamaged && checker.Check(Settings.Config.Requirements);

    public void TryShowWindow(TriggerData data)
    {
        if (
            IsLevelDue
            && !IsRated
            && MeetsRequirements
            && checker.Check(data.Requirements)
            && Device.IsNetworkReachable
        )
            ShowWindow(data.Trigger).Forget();
    }

    public Task TryShowWindow(string source)
    {
        if (!IsLevelDue || !Device.IsNetworkReachable)
            return Task.CompletedTask;
        if (!IsRated)
            return MeetsRequirements ? ShowWindow(source) : Task.CompletedTask;
        Log.Info("[RateUs] Try show native window when IsRated is true.");
        return RequestAndroidReview();
    }

    /// <summary>Runs the store's own review flow. Its errors are only logged.</summary>
    public async Task RequestAndroidReview()
    {
        var (info, error) = await review.Request();
        if (error != null)
            Log.Error($"[RateUs] Review Flow Request Error: {error}");
        else if (await review.Launch(info) is { } launchError)
            Log.Error($"[RateUs] Review Launch Error: {launchError}");
        else
            Log.Info("[RateUs] In-app review launched successfully.");
    }

    public void Dispose() => triggers.Unbind(_boundTriggers, this);

    async Task ShowWindow(string source)
    {
        if (_locked)
            return;
        Profile.LastShownLevel = progression.GlobalLevelID;
        _locked = true;
        try
        {
            await windows.Ask(new RateUsWindowModel(source));
        }
        finally
        {
            _locked = false;
        }
    }

    void BindTriggers()
    {
        triggers.Unbind(_boundTriggers, this);
        _boundTriggers = IsRated ? [] : Settings.Config.Triggers ?? [];
        triggers.Bind(_boundTriggers, this, TryShowWindow);
    }

    [EventHandler(ProfileEventSignal.LOADED)]
    void Initialize()
    {
        _isLoaded = true;
        if (review.IsAvailable)
            BindTriggers();
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate()
    {
        if (review.IsAvailable && Settings.Refresh(remote) && _isLoaded)
            BindTriggers();
    }
}

sealed class RateUsTracker(QMX analytics, IProfileManager profiles, IAxonTracker axon)
{
    public void Track(string name, string source) =>
        analytics.LogEvent(
            name,
            new Properties { { "source", source }, { "number_show", $"{profiles.Get<RateUsProfile>().Shows.Count}" } }
        );

    public void ReviewSubmitted(string source) => axon.ReviewSubmitted(source);
}
