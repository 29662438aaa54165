using Engine.Testing;
using Kernel.Animations;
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

    public TestSession(LevelData data, Action<TestSession>? prepare = null)
        : this(data.ToText(), prepare) { }

    /// <param name="prepare">Changes what the session will find: the profile, the progression, the clock.</param>
    public TestSession(string levelText, Action<TestSession>? prepare = null, int seed = 1)
    {
        _device = new() { Chance = new(seed) };
        Progression = new(levelText);
        Host = new(Progression.Install, _device);
        Host.Get<ProfileManager>().Initialize(new("tester"));
        prepare?.Invoke(this);
        _scene = OneLevel.OpenScene(Host.Services);
        Host.Until(Get<GameplayManager>().Initialize(null));
        SayReady();
    }

    public HeadlessHost Host { get; }
    public OneLevel Progression { get; }
    public ConveyorMotor Motor => Get<ConveyorMotor>();
    public LevelModel Level => Get<LevelModel>();
    public AnimationsGraph Graph => Get<ViewManager>().Animations.AnimationsGraph;

    public bool IsOver => Level.Locked is LockedValue.Win or LockedValue.LoseHard;

    public T Get<T>() => _scene.Get<T>();

    public void SayReady() =>
        Host.Get<EventDispatcher>().Dispatch(new GameStateEvent(GameStateEvent.READY, null, null));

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

    public bool Tap(int slotId) =>
        Level.TryGetObject<ContainerSlotModel>(slotId, out var slot) && Get<TapHandler>().Tap(slot, default);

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
