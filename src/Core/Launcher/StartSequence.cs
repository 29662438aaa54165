namespace Core.Launcher;

/// <summary>Runs the steps up to the first playable state, at launch and again when the profile is replaced.</summary>
public sealed class StartSequence(ISetupManager setup, EventDispatcher dispatcher)
{
    [Inject]
    readonly IGameStarter _starter = null!;

    [Inject]
    readonly IDiagnostics _diagnostics = null!;

    public bool IsRunning { get; private set; }

    /// <summary>Runs the steps in order and stops at the first failure.</summary>
    /// <param name="name">The name of the diagnostics scope.</param>
    public async Task Run(string name)
    {
        IsRunning = true;
        try
        {
            using var scope = _diagnostics.StartScope(name, "StartGame");
            await Step(scope, "Enter", _starter.Enter, ApplicationEventSignal.STARTUP);
            await Step(
                scope,
                "RequiredSetup",
                span => setup.Setup(RequiredSetup.ID_LIST, span),
                ApplicationEventSignal.SETUPED
            );
            await Step(scope, "Start", _starter.Start, ApplicationEventSignal.STARTED);
        }
        finally
        {
            IsRunning = false;
        }
    }

    async Task Step(IScope? scope, string name, Func<IScope?, Task> work, string done)
    {
        using var span = scope?.StartChild(name);
        await work(span);
        dispatcher.Dispatch(new SignalEvent(done));
    }
}
