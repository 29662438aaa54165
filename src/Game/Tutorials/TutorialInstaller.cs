using Game.Tutorials.UI;

namespace Game.Tutorials;

public static class TutorialInstaller
{
    /// <summary>The configuration file and remote key of the level's tutorials.</summary>
    public const string CoreKey = "CoreTutorials";

    /// <summary>The configuration file and remote key of the home screen's tutorials.</summary>
    public const string MetaKey = "MetaTutorials";

    public static void Install(DependencyContainer project)
    {
        project.Bind<TutorialSwitch>();
        project.Bind<TutorialMarkers>();
        project.Bind<AdvisorController>();
        project.Bind<TutorialProgress>();
        project.Bind<TutorialArrows>();
    }

    /// <summary>Installs the tutorials of one game state.</summary>
    public static void InstallScene(DependencyContainer state, string key)
    {
        state.Bind(TutorialsConfig.Load(state.Get<Content>(), key));
        state.Bind<TutorialManager>().Eager();
        state.Bind<TutorialDisplayManager>();
        state.Bind<TutorialVeilExclusionRegistry>();
        state.Bind<TutorialTracker>();
        state.Bind<TutorialNoticeController>();
        state.Bind<TutorialVeilController>();
        if (Constants.Admin)
            state.Bind<TutorialCheatsProvider>();
    }
}

public sealed class TutorialTracker(QMX analytics)
{
    public void Track(string? stepId, Properties? arguments = null)
    {
        if (string.IsNullOrWhiteSpace(stepId))
            return;
        arguments ??= new();
        arguments.Add("step", stepId);
        analytics.LogEvent("tutorial", arguments);
    }
}

sealed class TutorialCheatsProvider(TutorialManager manager) : ICheatProvider
{
    public int Priority => 1000;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Tutorial",
                Priority,
                new CheatItem.Checkbox("Enabled", manager.IsEnabled, isOn => manager.IsEnabled = isOn),
                CheatItem.Button.Do("Skip", manager.SkipRunning),
                CheatItem.Button.Do("Complete All", manager.CompleteAll),
                new CheatItem.GroupV(
                    manager
                        .GetActiveTutorials()
                        .Union(manager.GetCompletedTutorials())
                        .Select(descriptor =>
                            CheatItem.Button.Do(descriptor.Name, () => manager.RestartTutorial(descriptor))
                        )
                ).SetTitle("Reset")
            ),
        ];
}
