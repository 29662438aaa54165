namespace Core.Launcher;

/// <summary>From nothing to the first real game state: at the start of the program, and again for another profile.</summary>
public sealed class StartSequence
{
    [Inject] readonly IGameStarter _starter = null!;
    [Inject] readonly ISetupManager _setup = null!;
    [Inject] readonly EventDispatcher _dispatcher = null!;
    [Inject(Optional = true)] readonly IDiagnostics? _diagnostics = null;

    public bool IsRunning { get; private set; }

    /// <summary>A step that fails ends it there.</summary>
    /// <param name="name">Of the measured span.</param>
    public async Task Run(string name)
    {
        IsRunning = true;
        try
        {
            using var scope = _diagnostics?.StartScope(name, "StartGame");
            await Step(scope, "Enter", _starter.Enter, ApplicationEventSignal.STARTUP);
            await Step(scope, "RequiredSetup", span => _setup.Setup(RequiredSetup.ID_LIST, span), ApplicationEventSignal.SETUPED);
            await Step(scope, "Start", _starter.Start, ApplicationEventSignal.STARTED);
        }
        finally { IsRunning = false; }
    }

    async Task Step(IScope? scope, string name, Func<IScope?, Task> work, string done)
    {
        using var span = scope?.StartChild(name);
        await work(span);
        _dispatcher.Dispatch(new SignalEvent(done));
    }
}
