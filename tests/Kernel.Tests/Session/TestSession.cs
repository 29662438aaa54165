using Engine.Testing;
using Kernel.Animations;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Session;
using Kernel.View;

namespace Kernel.Tests.Session;

/// <summary>Runs one level with the same services as the game.</summary>
sealed class TestSession : IDisposable
{
    readonly DependencyContainer _scene;
    readonly TestDevice _device;

    public TestSession(LevelData data, Action<TestSession>? prepare = null)
        : this(data.ToText(), prepare) { }

    /// <param name="prepare">Adjusts the profile, progression or clock before the level loads.</param>
    public TestSession(string levelText, Action<TestSession>? prepare = null, int seed = 1)
    {
        _device = new() { Random = new(seed) };
        Progression = new(levelText);
        Host = new(Progression.Install, _device);
        Host.Get<ProfileManager>().Initialize(new("tester"));
        prepare?.Invoke(this);
        _scene = OneLevel.OpenScene(Host.Services);
        try
        {
            Host.Until(Get<GameplayManager>().Initialize(null));
        }
        catch
        {
            // A host that is left behind would go on collecting every line of the log.
            Host.Tolerate("");
            Dispose();
            throw;
        }
        DispatchReady();
    }

    public HeadlessHost Host { get; }
    public OneLevel Progression { get; }
    public ConveyorMotor Motor => Get<ConveyorMotor>();
    public LevelModel Level => Get<LevelModel>();
    public AnimationsGraph Graph => Get<ViewManager>().Animations.AnimationsGraph;

    public bool IsOver => Level.Locked is LockedValue.Win or LockedValue.LoseHard;

    public T Get<T>() => _scene.Get<T>();

    public void DispatchReady() =>
        Host.Get<EventDispatcher>().Dispatch(new GameStateEvent(GameStateEvent.READY, null, null));

    /// <summary>Steps until the containers have appeared and the conveyor is at full speed.</summary>
    public TestSession Begin()
    {
        Host.Until(() => !Motor.IsActive);
        return this;
    }

    /// <summary>Steps until the containers have appeared, with the conveyor stopped.</summary>
    public TestSession BeginStill()
    {
        Motor.HardStop();
        Host.Until(() => Graph.Describe() == "");
        return this;
    }

    public bool Tap(int slotId) =>
        Level.TryGetObject<IExtractSlot>(slotId, out var slot) && Get<TapHandler>().Tap(slot, default);

    /// <summary>Returns the block colors in a container's slots, in level file order.</summary>
    public string Cells(ContainerData container) =>
        Level.TryGetObject<ContainerModel>(container.ID, out var model)
            ? string.Join(' ', model.Slots.Select(slot => slot.Block?.Color.ToString() ?? "_"))
            : "gone";

    public void Dispose()
    {
        // The host saves as it closes, so the device's folder must go last.
        using (_device)
        using (Host)
            _scene.Dispose();
    }
}
