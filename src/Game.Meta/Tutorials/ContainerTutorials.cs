using Game.Tutorials;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.ContainerBlockers;
using Kernel.Mechanics.Curtains;
using Kernel.Mechanics.FlippingContainers;
using Kernel.Mechanics.Generators;
using Kernel.Mechanics.HalfLockers;
using Kernel.Mechanics.LinkedLids;
using Kernel.Mechanics.PairBlockers;
using Kernel.Mechanics.PhantomBoxes;
using Kernel.Mechanics.Ropes;
using Kernel.Mechanics.SlidingDoors;
using Newtonsoft.Json;

namespace Game.Meta.Tutorials;

sealed class ContainerBlockerTutorialConfig : TutorialScriptConfig<ContainerBlockerTutorial>
{
    [JsonProperty("_skinName")]
    public string SkinName { get; init; } = "";

    [JsonProperty("_messageKey"), Names(typeof(LocalizationText))]
    public string MessageKey { get; init; } = "";
}

/// <summary>Serves every blocker skin: each has a descriptor with its own text.</summary>
sealed class ContainerBlockerTutorial() : NoticeTutorial<ContainerBlockerTutorialConfig>(key: "")
{
    protected override string Key => Config.MessageKey;
    protected override string[] StepIds =>
        [$"soft_core_container_{Config.SkinName}_blocker_01", $"soft_core_container_{Config.SkinName}_blocker_02"];
    protected override bool CanRun => LevelModel.ContainType<ContainerBlockerModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<ContainerBlockerModel>(), piece => piece.IsActive);
}

sealed class FlippingContainerLevelTutorialConfig : TutorialScriptConfig<FlippingContainerLevelTutorial>;

sealed class FlippingContainerLevelTutorial()
    : NoticeTutorial<FlippingContainerLevelTutorialConfig>(
        "core.mechanic.tutorial.flippingbox.step1",
        "soft_core_flippingbox_01",
        "soft_core_flippingbox_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<FlippingContainerModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<FlippingContainerModel>(), piece => piece.OwnerModel.IsActive);
}

sealed class HalfLockerLevelTutorialConfig : TutorialScriptConfig<HalfLockerLevelTutorial>;

sealed class HalfLockerLevelTutorial()
    : NoticeTutorial<HalfLockerLevelTutorialConfig>(
        "core.mechanic.tutorial.halflocker.step1",
        "soft_core_half_locker_01",
        "soft_core_half_locker_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<HalfLockerContainerModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<HalfLockerContainerModel>(), piece =>
            piece.IsActive && piece.OwnerModel.IsActive
        );
}

sealed class LinkedLidBlockerLevelTutorialConfig : TutorialScriptConfig<LinkedLidBlockerLevelTutorial>;

sealed class LinkedLidBlockerLevelTutorial()
    : NoticeTutorial<LinkedLidBlockerLevelTutorialConfig>(
        "core.mechanic.tutorial.linkedlid.step1",
        "soft_core_linkedlid_blocker_01",
        "soft_core_linkedlid_blocker_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<LinkedLidBlockerModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<LinkedLidBlockerModel>(), piece => piece.IsActive);
}

sealed class MulticolorLevelTutorialConfig : TutorialScriptConfig<MultiColorLevelTutorial>;

sealed class MultiColorLevelTutorial()
    : NoticeTutorial<MulticolorLevelTutorialConfig>(
        "core.mechanic.tutorial.multicolor.step1",
        "soft_core_multicolor_01",
        "soft_core_multicolor_02"
    )
{
    protected override bool CanRun => Pieces.Any();

    IEnumerable<ContainerModel> Pieces => LevelModel.AllContainers.Where(container => container.ColorMap.Count > 1);

    protected override Func<bool> Watch() => NoneOf(Pieces, piece => piece.IsActive);
}

sealed class MysteryContainerLevelTutorialConfig : TutorialScriptConfig<MysteryContainerLevelTutorial>;

sealed class MysteryContainerLevelTutorial()
    : NoticeTutorial<MysteryContainerLevelTutorialConfig>(
        "core.mechanic.tutorial.mystery.step1",
        "soft_core_mystery_box_01",
        "soft_core_mystery_box_02"
    )
{
    protected override bool CanRun => Pieces.Any();

    IEnumerable<ContainerModel> Pieces => LevelModel.AllContainers.Where(container => container.Mystery);

    protected override Func<bool> Watch() => NoneOf(Pieces, piece => piece.IsBlocked);
}

sealed class PhantomBoxLevelTutorialConfig : TutorialScriptConfig<PhantomBoxLevelTutorial>;

sealed class PhantomBoxLevelTutorial()
    : NoticeTutorial<PhantomBoxLevelTutorialConfig>(
        "core.mechanic.tutorial.phantombox.step1",
        "soft_core_phantom_box_01",
        "soft_core_phantom_box_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<PhantomBoxModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<PhantomBoxModel>(), piece => piece.OwnerModel.IsActive);
}

sealed class SlidingDoorTutorialConfig : TutorialScriptConfig<SlidingDoorTutorial>;

sealed class SlidingDoorTutorial()
    : NoticeTutorial<SlidingDoorTutorialConfig>(
        "core.mechanic.tutorial.slidingdoors.step1",
        "soft_core_slidingdoor_blocker_01",
        "soft_core_slidingdoor_blocker_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<SlidingDoorModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<SlidingDoorModel>(), piece => piece.OwnerModel.IsActive);
}

sealed class ContainerRopeLevelTutorialConfig : TutorialScriptConfig<ContainerRopeLevelTutorial>;

sealed class ContainerRopeLevelTutorial()
    : NoticeTutorial<ContainerRopeLevelTutorialConfig>(
        "core.mechanic.tutorial.boxrope.step1",
        "soft_core_rope_01",
        "soft_core_rope_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<ContainerRopeModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<ContainerRopeModel>(), piece => piece.Container.IsActive);
}

sealed class CurtainLevelTutorialConfig : TutorialScriptConfig<CurtainLevelTutorial>;

sealed class CurtainLevelTutorial()
    : NoticeTutorial<CurtainLevelTutorialConfig>(
        "core.mechanic.tutorial.curtain.step1",
        "soft_core_curtain_01",
        "soft_core_curtain_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<CurtainModel>();

    protected override Func<bool> Watch() => NoneOf(LevelModel.GetObjects<CurtainModel>(), piece => !piece.IsReady());
}

/// <summary>Explains one skin of the pair blockers. Both steps have the same analytics id.</summary>
abstract class ContainerPairBlockerTutorial<TConfig>(ContainerPairBlockerSkin skin, string key, string stepId)
    : NoticeTutorial<TConfig>(key, stepId, stepId)
    where TConfig : TutorialScriptConfig
{
    protected override bool CanRun => Pieces.Any();

    IEnumerable<ContainerPairBlockerModel> Pieces =>
        LevelModel.GetFeatures<ContainerPairBlockerModel>().Where(piece => piece.BlockerSkin == skin);

    protected override Func<bool> Watch() => NoneOf(Pieces, piece => piece.IsActive);
}

sealed class ContainerPairBlockerKeyTutorialConfig : TutorialScriptConfig<ContainerPairBlockerKeyTutorial>;

sealed class ContainerPairBlockerKeyTutorial()
    : ContainerPairBlockerTutorial<ContainerPairBlockerKeyTutorialConfig>(
        ContainerPairBlockerSkin.KeyLock,
        "core.mechanic.tutorial.keyandlock.step1",
        "soft_core_keyandlock_01"
    );

sealed class ContainerPairBlockerScissorTutorialConfig : TutorialScriptConfig<ContainerPairBlockerScissorTutorial>;

sealed class ContainerPairBlockerScissorTutorial()
    : ContainerPairBlockerTutorial<ContainerPairBlockerScissorTutorialConfig>(
        ContainerPairBlockerSkin.CutRope,
        "core.mechanic.tutorial.cutandrope.step1",
        "soft_core_cutandrope_01"
    );

sealed class LayersTutorialConfig : TutorialScriptConfig<LayersTutorial>;

sealed class LayersTutorial()
    : NoticeTutorial<LayersTutorialConfig>("core.tutorial.level2.step1", "hard_core_03_01", "hard_core_03_02")
{
    protected override bool CanRun => true;

    protected override float Interval => 0;

    protected override Func<bool> Watch() =>
        () => !LevelModel.AllContainers.Exists(static container => container.IsBlocked);
}

sealed class GeneratorTutorialConfig : TutorialScriptConfig<GeneratorTutorial>;

sealed class GeneratorTutorial()
    : NoticeTutorial<GeneratorTutorialConfig>(
        "core.mechanic.tutorial.generator.step1",
        "soft_core_generator_01",
        "soft_core_generator_02"
    )
{
    protected override bool CanRun => true;

    protected override Func<bool> Watch()
    {
        var generators = LevelModel.GetObjects<GeneratorModel>();
        return () =>
            generators.Length == 0
            || LevelModel.Locked != LockedValue.None
            || generators.Any(generator => generator.Count == 0);
    }
}
