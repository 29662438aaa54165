using Engine.Testing;
using Kernel.Animations;
using Kernel.Configs;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Session;

/// <summary>A level in play as in the game, with a progression that has one level.</summary>
sealed class TestSession : IDisposable
{
    readonly Container _scene;
    readonly TestDevice _device;

    public TestSession(LevelData data, Action<TestSession>? prepare = null) : this(data.ToText(), prepare) { }

    /// <param name="prepare">Changes what the session will find: the profile, the progression, the clock.</param>
    public TestSession(string levelText, Action<TestSession>? prepare = null, int seed = 1)
    {
        _device = new() { Chance = new(seed) };
        Host = new(services =>
        {
            CommonInstaller.Install(services);
            services.Bind<ProfileBackupManager>();
            services.Bind<ProfileManager>();
            services.Bind(new BalanceConfig { FtueSpeedLevels = 1 });
            services.Bind(Progression);
            CoreKernelInstaller.InstallShared(services);
        }, _device);
        Host.Get<ProfileManager>().Initialize(new("tester"));
        Host.Get<AssetRegistry>().Add(new(OneLevel.Asset, "level", typeof(string), () => levelText));
        prepare?.Invoke(this);

        _scene = Host.Services.CreateSub("Level");
        CoreKernelInstaller.Install(_scene);
        _scene.Start();
        Host.Loop.Serve(_scene);
        Host.Until(Get<GameplayManager>().Initialize(null));
        SayReady();
    }

    public HeadlessHost Host { get; }
    public OneLevel Progression { get; } = new();
    public ConveyorMotor Motor => Get<ConveyorMotor>();
    public LevelModel Level => Get<LevelModel>();
    public AnimationsGraph Graph => Get<ViewManager>().Animations.AnimationsGraph;

    public bool IsOver => Level.Locked is LockedValue.Win or LockedValue.LoseHard;

    public T Get<T>() => _scene.Get<T>();

    public void SayReady() => Host.Get<EventDispatcher>().Dispatch(new GameStateEvent(GameStateEvent.READY, null, null));

    /// <summary>Lets the containers appear and the conveyor gather speed.</summary>
    public TestSession Begin()
    {
        Host.Until(() => !Motor.IsActive);
        return this;
    }

    /// <summary>Lets the containers appear, but nothing else.</summary>
    public TestSession BeginStill()
    {
        Motor.HardStop();
        Host.Until(() => Graph.Describe() == "");
        return this;
    }

    public bool Tap(int slotId) => Level.TryGetObject<ContainerSlotModel>(slotId, out var slot) && Get<TapHandler>().Tap(slot, default);

    /// <summary>The colours in the cells of a container, in the order of the level file.</summary>
    public string Cells(ContainerData container) =>
        Level.TryGetObject<ContainerModel>(container.ID, out var model)
            ? string.Join(' ', model.Slots.Select(slot => slot.Block?.Color.ToString() ?? "_"))
            : "gone";

    public void Dispose()
    {
        _scene.Dispose();
        _device.Dispose();
        Host.Dispose();
    }
}

/// <summary>The player's progression, as small as it can be.</summary>
sealed class OneLevel : IProgressionManager, ILevelInfo, ILevelReward
{
    public const string Asset = "the-level";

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
