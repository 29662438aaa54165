using System.Numerics;
using Engine.Testing;
using Kernel.Blocks;
using Kernel.Configs;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Session;

/// <summary>A level in play as in the game, with a progression that has one level.</summary>
sealed class TestSession : IDisposable
{
    readonly Container _scene;

    public TestSession(LevelData data, int framesPerSecond = 60) : this(data.ToText(), framesPerSecond) { }

    public TestSession(string levelText, int framesPerSecond = 60)
    {
        Host = new(static services =>
        {
            CommonInstaller.Install(services);
            services.Bind<ProfileBackupManager>();
            services.Bind<ProfileManager>();
            services.Bind(new BalanceConfig { FtueSpeedLevels = 0 });
            CoreKernelInstaller.InstallShared(services);
        });
        Host.Clock.Step = 1.0 / framesPerSecond;
        Host.Get<ProfileManager>().Initialize(new("tester"));
        Host.Get<AssetRegistry>().Add(new(OneLevel.Asset, "level", typeof(string), () => levelText));

        _scene = Host.Services.CreateSub("Level");
        _scene.Bind(Progression);
        CoreKernelInstaller.Install(_scene);
        _scene.Start();
        Host.Loop.Serve(_scene);
        Host.Until(Gameplay.Initialize(null));
        Host.Get<EventDispatcher>().Dispatch(new GameStateEvent(GameStateEvent.READY, null, null));
    }

    public HeadlessHost Host { get; }
    public OneLevel Progression { get; } = new();
    public GameplayManager Gameplay => Get<GameplayManager>();
    public LevelModel Level => Get<LevelModel>();
    public AnimationsGraph Graph => Get<ViewManager>().Animations.AnimationsGraph;

    public T Get<T>() => _scene.Get<T>();

    /// <summary>Lets the containers appear and the conveyor gather speed.</summary>
    public TestSession Begin()
    {
        Host.Until(() => Get<Conveyor.ConveyorMotor>() is { IsActive: false });
        return this;
    }

    public bool Tap(int slotId) => Level.TryGetObject<ContainerSlotModel>(slotId, out var slot) && Get<TapHandler>().Tap(slot, default);

    public void Dispose()
    {
        _scene.Dispose();
        Host.Dispose();
    }
}

/// <summary>The player's progression, as small as it can be.</summary>
sealed class OneLevel : IProgressionManager, ILevelInfo, ILevelReward
{
    public const string Asset = "the-level";

    public int ActiveLevelID => 0;
    public int GlobalLevelID { get; set; }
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
    public Core.Items.Reward? Reward => null;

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
