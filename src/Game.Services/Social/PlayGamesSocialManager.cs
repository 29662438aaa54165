namespace Game.Services.Social;

public enum SignInStatus
{
    Success,
    InternalError,
    Canceled,
}

/// <summary>The platform's game services. The desktop binds none. Callbacks run on the main loop.</summary>
public interface IGameServices
{
    bool IsActivated { get; }
    bool IsAuthenticated { get; }
    string? UserID { get; }

    void Activate();

    void Authenticate(Action<SignInStatus> onFinished);

    void ShowAchievements();

    void ReportProgress(string achievementID, int percent, Action<bool> onFinished);
}

/// <summary>Signs in through <see cref="IGameServices"/>. Without them, every sign-in fails.</summary>
public sealed class PlayGamesSocialManager(
    IProfileManager profiles,
    Loop loop,
    [Inject(Optional = true)] IGameServices? services = null
) : BaseSocialManager(profiles)
{
    public const int AuthTimeoutMs = 15000;

    Task<bool>? _authentication;
    bool _isAuthenticated;

    public override string? SocialID =>
        services is { IsActivated: true, IsAuthenticated: true } ? services.UserID : null;

    public override Task<bool> Load()
    {
        if (_authentication is { IsCompleted: false })
            return _authentication;
        _isAuthenticated |= services is { IsActivated: true, IsAuthenticated: true };
        if (_isAuthenticated || services == null)
            return Task.FromResult(_isAuthenticated);
        _authentication = Authenticate(services);
        return _authentication;
    }

    public override void ShowProgress() => services?.ShowAchievements();

    public override void ResetProgress() => Log.Info("[Achievements] GooglePlayGames not support achievements reset");

    protected override void Initialize()
    {
        if (services is { IsActivated: false })
            services.Activate();
    }

    protected override void ReportAchievementProgress(string serverAchievementId, int progress) =>
        services?.ReportProgress(serverAchievementId, progress, isDone =>
            Log.Info(
                $"[Achievements] ReportProgress {serverAchievementId} to {progress}%: {(isDone ? "Success" : "Failed")}"
            )
        );

    async Task<bool> Authenticate(IGameServices platform)
    {
        Initialize();
        SignInStatus? answer = null;
        var deadline = loop.Frame.UnscaledTime + AuthTimeoutMs / 1000.0;
        platform.Authenticate(status =>
        {
            Log.Info($"[Achievements] Authenticate: {status}");
            answer ??= status;
        });
        await loop.Until(() => answer != null || loop.Frame.UnscaledTime >= deadline);
        _isAuthenticated = answer == SignInStatus.Success;
        return _isAuthenticated;
    }
}

static class SocialsInstaller
{
    public static void Install(DependencyContainer project) => project.BindSetup<PlayGamesSocialManager>();
}
