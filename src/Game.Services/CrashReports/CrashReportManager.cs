namespace Game.Services.CrashReports;

/// <summary>Starts crash reporting once the player has consented, if it has an address.</summary>
[Setup(Dependency = [SetupID.GDPR])]
sealed class CrashReportManager(
    ServerConfig servers,
    DiagnosticsHub diagnostics,
    GameSentryOptionConfiguration configuration,
    IRemoteConfigRepository remote
) : ISetupable, IDisposable
{
    /// <summary>The key of the reporter's address in the <see cref="ServerConfig"/>.</summary>
    public const string Server = "Sentry";

    SentryReporter? _reporter;

    public static void Install(DependencyContainer project)
    {
        project.Bind(project.Get<Content>().LoadConfig<SentrySettings>());
        project.Bind<GameSentryOptionConfiguration>();
        project.BindSetup<CrashReportManager>();
    }

    public Task<bool> Setup()
    {
        if (servers.Get(Server) is { } address)
        {
            _reporter = new(address, configuration);
            diagnostics.Attach(_reporter);
        }
        return Task.FromResult(true);
    }

    public void Dispose() => _reporter?.Dispose();

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate() =>
        configuration.UpdateConfig(remote.Get<SentryConfig>(GameSentryOptionConfiguration.ConfigID));
}
