using Engine.Graphics;
using Engine.Testing;
using Kernel.Boosters;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Mechanics;
using Kernel.Tests.Session;

namespace Scenes.Level;

/// <summary>A small level with a button that uses one booster for free.</summary>
public abstract class BoosterScene(string about, int momentFrames) : LevelTestScene
{
    Button _use = null!;

    public override string About => about;
    protected LevelModel Model => Scene.Get<LevelModel>();

    public override void Build(DependencyContainer services)
    {
        base.Build(services);
        _use = new(TextKey.Literal("Use the booster"), () => Use().Forget(), Theme.Gold) { Place = Place.Top(126, 90) };
        services.Get<Canvas>().Add(_use);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(120);
        Prepare(host);
        host.Click(_use);
        shoot("-before");
        Aim(host);
        host.Step(momentFrames);
        shoot("-during");
        host.Step(100);
        Scene.Get<Canvas>().Theme = Theme.Dark;
        shoot("-after");
    }

    protected abstract Task Use();

    protected virtual void Prepare(HeadlessHost host) { }

    /// <summary>Picks the booster's target, if it needs one.</summary>
    protected virtual void Aim(HeadlessHost host) { }

    private protected Task Use(Booster booster, int? container = null) =>
        Task.FromResult(new ReplayInput(0, container, booster).UseBooster(Model, Scene.Get<IFeatureProcessor>()));
}

public sealed class MoreBeltTestScene()
    : BoosterScene("the conveyor gets three more slots, here reversed and with buttons", 48)
{
    protected override LevelData Level
    {
        get
        {
            var level = ContainerLevels.Create("door");
            level.ReverseDirection = true;
            level.AmountSlots = 8;
            return level;
        }
    }

    protected override Task Use() => Use(Booster.MoreBelt);
}

public sealed class StorageTestScene() : BoosterScene("blocks that no container waits for are parked, a bomb too", 36)
{
    protected override LevelData Level
    {
        get
        {
            var level = new FieldBuilder();
            level.Container("1:0! 1:0o 1:0o/1:0o 1:0o 1:0o/1:0o 1:0o 1:0o", 2, -2.2f);
            level.Container("0o:1 0o:1 0o:1/0o:1 0o:1 0o:1/0o:1 0o:1 0o:1", 5.2f, -2.2f);
            return level.Data;
        }
    }

    protected override void Prepare(HeadlessHost host)
    {
        Click<ContainerSlotModel>(host);
        host.Step(150);
        Use();
        host.Step(70);
    }

    protected override Task Use() => Use(Booster.Storage);
}

/// <param name="target">The index of the container to pick.</param>
public abstract class WandScene(string level, int target)
    : BoosterScene($"the wand fills the container that is picked, in the level '{level}'", 21)
{
    protected override LevelData Level =>
        ContainerLevels.Names.Contains(level) ? ContainerLevels.Create(level) : FieldLevels.Create(level);

    protected override async Task Use()
    {
        if (await Scene.Get<GameplayPicker>().ActivatePickBlockMode() is { Value: { } container })
            await Use(Booster.Wand, container.ID);
    }

    protected override void Aim(HeadlessHost host) =>
        Click<ContainerSlotModel>(host, slot => slot.OwnerModel.Order == target);
}

public sealed class WandIceTestScene() : WandScene("ice", 2);

public sealed class WandPadlockTestScene() : WandScene("padlock", 2);

public sealed class WandLidTestScene() : WandScene("lid", 2);

public sealed class WandDoorTestScene() : WandScene("door", 3);

public sealed class WandHalfLockerTestScene() : WandScene("half locker", 0);

public sealed class WandRopesTestScene() : WandScene("ropes", 0);

public sealed class WandFlippingTestScene() : WandScene("flipping", 0);

public sealed class WandMysteryTestScene() : WandScene("mysteries", 3);

public sealed class WandTowerTestScene() : WandScene("plague on a tower", 0);

public sealed class WandFiguresTestScene() : WandScene("figure generator", 0);

public sealed class WandBoxesTestScene() : WandScene("boxes", 0);

public sealed class WandHiddenTestScene() : WandScene("painter", 0);
