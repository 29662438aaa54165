using Game.Testing;
using Kernel.Configs;
using Kernel.CoreFeatures;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Session;

/// <summary>A progression with a single level, and the minimal services to play it.</summary>
sealed class OneLevel(string levelText) : IProgressionManager, ILevelInfo, ILevelReward
{
    const string Asset = "the-level";

    public int ActiveLevelID => 0;
    public int GlobalLevelID { get; set; } = 1;
    public int WinStreak => 0;
    public int LoseStreak => 0;
    public bool DeferredLose => false;
    public bool IsLooping { get; set; }
    public bool ForceMeta => false;
    public bool CanLooped => true;
    public int Version => 1;
    public Difficulty Difficulty => Difficulty.Normal;
    public AssetReference<string> LevelDataReference { get; } = new(Asset);
    public string LayoutId => "level";
    public Reward? Reward => null;

    /// <summary>Called when the level has been built, before its views exist.</summary>
    public Action<LevelModel>? OnLoaded { get; set; }

    /// <summary>Binds the services. Palettes that are bound before replace the plain ones.</summary>
    public void Install(DependencyContainer project)
    {
        CommonInstaller.Install(project);
        project.Bind<ProfileBackupManager>();
        project.Bind<ProfileManager>();
        project.Bind(new BalanceConfig { FtueSpeedLevels = 1 });
        project.Bind(this);
        project.Bind<CoreFeaturesManager>();
        project.Bind<UITemplates>();
        project.Bind<UIManager>();
        project.Bind<NoticeController>();
        project.Bind<RecordedAnalytics>();
        project.Bind<SilentAudio>();
        project.Bind<SilentHaptics>();
        project.Bind<SilentGame>();
        project.Bind(LogDiagnostics.INSTANCE);
        CoreKernelInstaller.InstallShared(project);
        if (!project.Has<ColorPaletteConfig>())
        {
            project.Bind(new ColorPaletteConfig());
            project.Bind(new ColorPaletteConfig()).Id(ColorPaletteManager.DARK_THEME_ID);
        }
        project.Get<AssetRegistry>().Add(new(Asset, "level", typeof(string), () => levelText));
    }

    public static DependencyContainer OpenScene(DependencyContainer project)
    {
        var scene = project.CreateSub("Level");
        scene.Bind<ExtendedInitializer>();
        CoreKernelInstaller.Install(scene);
        scene.Start();
        project.Get<Loop>().AddTicks(scene);
        return scene;
    }

    public bool IsLoopActive() => IsLooping;

    public ILevelInfo GetLevelInfo(int activeLevelID) => this;

    public Difficulty GetLevelDifficulty(int globalLevelID) => Difficulty;

    public ILevelReward GetLevelReward(Difficulty difficulty) => this;

    public void LevelWin(bool checkGroup) { }

    public void LevelStart() { }

    public void LevelStarted() { }

    public void LevelLose() { }

    public void ResetStats() { }

    public void Deferred(int attempt, bool lose) { }
}

/// <summary>Loads a level as the game does, and then lets a test add to it as meta features do.</summary>
sealed class ExtendedInitializer(LevelModel level, OneLevel progression, DependencyContainer scene)
    : IGameplayInitializer
{
    public async Task Initialize(GameParams? gameParams)
    {
        await scene.Create<GameplayInitializer>().Initialize(gameParams);
        progression.OnLoaded?.Invoke(level);
    }
}

/// <summary>The game around the level, which neither prepares it nor reacts to its end.</summary>
sealed class SilentGame : IGameplayWinLoseManager, IDynamicDifficultyManager, ILevelTutorials
{
    public Task Initialize() => Task.CompletedTask;

    public Task Exit(string source) => Task.CompletedTask;

    public Task Retry(string source) => Task.CompletedTask;

    public Task Win(string source) => Task.CompletedTask;

    public Task Lose(string source) => Task.CompletedTask;

    public void OnExit() { }

    public void ApplyDifficulty() { }

    public void ReloadTutorials() { }

    public bool HasCreatedTutorials() => false;
}
