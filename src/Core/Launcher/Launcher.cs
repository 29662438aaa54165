namespace Core.Launcher;

/// <summary>
/// Only measures the launch: registering templates, creating the services, and drawing the first frame.
/// <see cref="StartSequence"/> runs it.
/// </summary>
sealed class Launcher
{
    readonly Loop _loop;
    readonly IScope? _scope = DiagnosticsAPI.StartScope(nameof(Launcher), nameof(Launcher));
    readonly IScope? _loading;

    public Launcher(DependencyContainer project, Loop loop)
    {
        _loop = loop;
        using (_scope?.StartChild("Assets.InitializeAsync"))
            project.TryGet<UITemplates>();
        _loading = _scope?.StartChild("Bootstrapper.LoadScene");
    }

    [EventHandler(ApplicationEventSignal.INITIAL)]
    void OnServicesCreated() => Finish().Forget();

    async Task Finish()
    {
        _loading?.Dispose();
        using (_scope)
        using (_scope?.StartChild("Splashscreen.EndOfFrame"))
            await _loop.EndOfFrame();
    }
}
