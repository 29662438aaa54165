using Engine.Graphics;

namespace Game.Testing;

/// <summary>The services that show windows and notices, for tests that run without the whole game.</summary>
static class UIServices
{
    public static void Install(DependencyContainer project, ActionPriorityConfig priorities)
    {
        CommonInstaller.Install(project);
        ActionQueueInstaller.Install(project, priorities);
        project.Bind<GameStateHolder>();
        project.Bind<OnlyState>();
        project.Bind<SilentAudio>();
        project.Bind<SilentHaptics>();
        project.Bind<RecordedQuit>();
        UIInstaller.Install(project, new(IconArt.Gift));
    }

    /// <summary>A game that stays in one state.</summary>
    sealed class OnlyState : IGameStateManager
    {
        public bool IsSwitching => false;

        public Task Enter<TState, TTransition>(IGameStateParams? parameters = null, IScope? scope = null)
            where TState : class, IGameState
            where TTransition : class, IGameStateTransition => throw new NotSupportedException();
    }
}

/// <summary>Records who asked to quit the game.</summary>
sealed class RecordedQuit : IQuitManager
{
    public List<string> Asked { get; } = [];

    public Task Show(string source)
    {
        Asked.Add(source);
        return Task.CompletedTask;
    }
}
