using System.Numerics;
using Engine.Testing;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.CoreCurrencies;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.HalfLockers;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.RewardBoxes;
using Kernel.Mechanics.Towers;
using Kernel.Moves;
using Kernel.Session;
using Kernel.Tests.Mechanics;
using Kernel.View;

namespace Scenes.Level;

/// <summary>Plays one of the <see cref="FieldLevels"/>.</summary>
public abstract class FieldMechanicScene(string name, string about, int momentFrames)
    : MechanicScene(about, appearFrames: 220, momentFrames)
{
    protected override LevelData Level => FieldLevels.Create(name);
    protected override int Progress => Model.UserInteraction;

    protected override IExtractSlot? Choose(ViewManager views, TapHandler taps) =>
        FieldPlayer.Choose(Model, views, taps);
}

public sealed class SpringsTestScene()
    : FieldMechanicScene("springs", "blocks on springs jump out as soon as they are free", 34);

public sealed class BoxesTestScene() : FieldMechanicScene("boxes", "a box opens when a block next to it leaves", 7);

public sealed class PlagueTestScene()
    : FieldMechanicScene("plague", "plague spreads with every tap and is destroyed by taps next to it", 10);

public sealed class PainterTestScene() : FieldMechanicScene("painter", "a painter gives hidden blocks their colors", 8)
{
    protected override int Progress => Model.ConveyorPainters[0].Colors.Count;
}

public sealed class BombTestScene()
    : FieldMechanicScene("bomb", "a bomb must leave with its container before its time is up", 100);

public class ExplosionTestScene : LevelTestScene
{
    public override string About => "a bomb that is left alone turns the frame red and explodes";

    protected override LevelData Level
    {
        get
        {
            var level = FieldLevels.Create("bomb");
            level.BombColors[0].Lifetime = 11;
            return level;
        }
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(120);
        MakeFirstMove(host);
        host.Step(300);
        shoot("-alert");
        host.Until(() => Scene.Get<LevelModel>().Locked == LockedValue.LoseBomb, 1000);
        host.Step(28);
        shoot("-burst");
        host.Step(60);
        shoot("-after");
    }

    /// <summary>Makes the first move, which starts the countdown.</summary>
    protected virtual void MakeFirstMove(HeadlessHost host) => Click<ContainerSlotModel>(host);
}

public sealed class RidingExplosionTestScene : ExplosionTestScene
{
    public override string About => "a bomb that no container takes explodes on the conveyor";

    protected override void MakeFirstMove(HeadlessHost host) =>
        Click<ContainerSlotModel>(host, slot => slot.Block is BombColorModel);
}

public sealed class QueuedExplosionTestScene : ExplosionTestScene
{
    public override string About => "a bomb explodes while it waits for a slow conveyor";

    protected override LevelData Level
    {
        get
        {
            var level = new FieldBuilder { BombSeconds = 11 };
            level.Container("0o:1 0o:1 0o:1 0o:1");
            level.Container("1:0o 1:0o 1:0! 1:0o", 5.2f);
            level.Data.ConveyorSpeed = 0.1f;
            return level.Data;
        }
    }

    protected override void MakeFirstMove(HeadlessHost host) =>
        Click<ContainerSlotModel>(host, slot => slot.Block is { Color: 0 });
}

public sealed class ForkTestScene()
    : FieldMechanicScene("fork and a lever", "each conveyor slot takes the two branches of a fork in turn", 200);

public sealed class TowerTestScene() : FieldMechanicScene("tower", "a tower is taken off layer by layer", 22);

public sealed class GeneratorTestScene()
    : FieldMechanicScene("generator", "a generator puts out a container whenever an area is free", 105)
{
    protected override int Progress => Model.GetObjects<GeneratorModel>()[0].Count;
}

public sealed class FigureGeneratorTestScene()
    : FieldMechanicScene("figure generator", "blocks move up as the front ones are taken", 16);

public sealed class PictureTestScene()
    : FieldMechanicScene("picture", "a mosaic is complete when every block is in its place", 100)
{
    protected override int Progress => (int)Model.Locked;
}

public sealed class RewardBoxTestScene()
    : FieldMechanicScene("springs", "a prize glows around a covered container", 40),
        IRewardBoxListener
{
    public void OnRewardPicked(Vector3 position) => Log.Info($"[RewardBox] Picked at {position}");

    protected override void OnLoaded(LevelModel level) =>
        level.AddFeature(new RewardBoxFeatureModel(level.GetNextInstanceId(), level.AllContainers[0].ID, this));
}

public sealed class CurrencyTestScene()
    : FieldMechanicScene("tower", "currency flies onto blocks and is collected when they leave", 28)
{
    protected override void OnLoaded(LevelModel level)
    {
        foreach (var slot in level.GetObjects<TowerSlotModel>().TakeLast(9))
            level.AddFeature(new CoreCurrencyFeatureModel(level.GetNextInstanceId(), slot.ID, 5));
    }
}

public sealed class SpringsEverywhereTestScene()
    : FieldMechanicScene("springs everywhere", "springs in a box, a tower and a figure generator", 34);

public sealed class HiddenBoxTestScene() : FieldMechanicScene("hidden block in a box", "a hidden block in a box", 14);

public sealed class TwoPaintersTestScene()
    : FieldMechanicScene("two painters and a lever", "two painters and a lever", 200);

public sealed class PlagueTowerTestScene()
    : FieldMechanicScene("plague on a tower", "plague on two layers of a tower", 12);

public sealed class TowerGeneratorTestScene()
    : FieldMechanicScene("tower on a generator's area", "a tower on a generator's area", 62)
{
    protected override int Progress => Model.GetObjects<GeneratorModel>()[0].Count;
}

public sealed class PlagueMysteryTestScene()
    : FieldMechanicScene("plague over a mystery", "plague over a mystery block", 26);

public sealed class CurtainedTowerTestScene()
    : FieldMechanicScene("tower under a curtain", "a tower under a curtain", 110)
{
    protected override int Progress => Model.Containers;
}

public sealed class LoadedGeneratorTestScene()
    : FieldMechanicScene(
        "generator with ice, a door and a bomb",
        "a generator whose containers carry ice, a door and a bomb",
        150
    )
{
    protected override int Progress => Model.GetObjects<GeneratorModel>()[0].Count;
}

public sealed class FieldKeysTestScene()
    : FieldMechanicScene("keys in a tower and a figure generator", "keys in a tower and a figure generator", 20)
{
    protected override int Progress => Model.GetFeatures<ContainerPairKeyModel>().Length;
}

public sealed class TapedBombTestScene()
    : FieldMechanicScene("half locker over a bomb", "a half locker over a bomb", 40)
{
    protected override int Progress => Model.GetFeatures<HalfLockerContainerModel>().Length;
}

public sealed class FieldMysteriesTestScene()
    : FieldMechanicScene(
        "mysteries in a tower and a figure generator",
        "mysteries in a tower and a figure generator",
        18
    );

public sealed class GeneratorCurtainTestScene()
    : FieldMechanicScene("generator over a curtain", "a generator covers a curtain and the container under it", 105)
{
    protected override int Progress => Model.GetObjects<GeneratorModel>()[0].Count;
}
