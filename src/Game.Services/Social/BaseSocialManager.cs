namespace Game.Services.Social;

/// <param name="ID">The achievement's id at the game services.</param>
public sealed record Achievement(string ID, bool Completed, int PercentComplete);

/// <summary>Reports achievements to the platform's game services.</summary>
public interface IAchievementsManager
{
    bool IsLoggedIn { get; }

    /// <summary>Signs in and returns whether that succeeded.</summary>
    Task<bool> Load();

    void ShowProgress();

    void ResetProgress();

    /// <summary>Reports a percentage for one of the game's achievements, if it is higher than the last.</summary>
    void UpdateAchievement(string achievementId, int progress);
}

/// <summary>Signs in to the game services at start-up, and again on resume until that succeeds.</summary>
[Setup(
    Grant = [SetupID.Socials],
    Dependency = [SetupID.Profile, SetupID.Analytics, SetupID.GDPR, SetupID.Localization]
)]
public abstract class BaseSocialManager(IProfileManager profiles) : ISetupable, IAchievementsManager
{
    readonly Dictionary<string, (string ServerID, int Progress)> _achievements = [];
    bool _inAuth,
        _isInited;

    /// <summary>The game's own achievement ids by those of the game services.</summary>
    public Dictionary<string, string> ServerToLocalMap { get; } = [];

    public bool IsLoggedIn { get; private set; }
    public abstract string? SocialID { get; }

    public async Task<bool> Setup()
    {
        Log.Info("[Achievements] Initialize");
        Initialize();
        await TryLogin();
        _isInited = true;
        return true;
    }

    public async Task TryLogin()
    {
        Log.Info("[Achievements] TryLogin");
        _inAuth = true;
        try
        {
            if (!await Load())
                return;
            profiles.SocialUserID = SocialID;
            Log.Info($"[Achievements] Loaded {profiles.SocialUserID}");
            IsLoggedIn = true;
        }
        finally
        {
            _inAuth = false;
        }
    }

    public void SetAchievementsProgress(IEnumerable<Achievement> achievements)
    {
        _achievements.Clear();
        foreach (var achievement in achievements)
        {
            Log.Info(
                $"[Achievements] {nameof(SetAchievementsProgress)} {achievement.ID} => {achievement.PercentComplete}"
            );
            if (ServerToLocalMap.TryGetValue(achievement.ID, out var id))
                _achievements[id] = (achievement.ID, achievement.Completed ? 100 : achievement.PercentComplete);
        }
    }

    public void UpdateAchievement(string achievementId, int progress)
    {
        if (!_achievements.TryGetValue(achievementId, out var known) || progress <= known.Progress)
            return;
        _achievements[achievementId] = (known.ServerID, progress);
        ReportAchievementProgress(known.ServerID, progress);
    }

    public abstract Task<bool> Load();

    public abstract void ShowProgress();

    public abstract void ResetProgress();

    protected virtual void Initialize() { }

    protected abstract void ReportAchievementProgress(string serverAchievementId, int progress);

    [EventHandler(ApplicationEventSignal.RESUME)]
    void OnResume()
    {
        if (_isInited && !_inAuth && !IsLoggedIn)
            TryLogin().Forget();
    }
}
