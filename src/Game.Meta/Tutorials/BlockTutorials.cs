using Game.Tutorials;
using Kernel.Blocks;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Mechanics.BlockBoxes;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Mechanics.Painters;
using Kernel.Mechanics.PlagueFigures;
using Kernel.Mechanics.Towers;

namespace Game.Meta.Tutorials;

sealed class BlockBoxLevelTutorialConfig : TutorialScriptConfig<BlockBoxLevelTutorial>;

sealed class BlockBoxLevelTutorial()
    : NoticeTutorial<BlockBoxLevelTutorialConfig>(
        "core.mechanic.tutorial.blockbox.step1",
        "soft_core_blockbox_blocker_01",
        "soft_core_blockbox_blocker_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<BlockBoxModel>();

    protected override Func<bool> Watch() => NoneOf(LevelModel.GetFeatures<BlockBoxModel>(), piece => piece.IsActive);
}

sealed class BombTutorialConfig : TutorialScriptConfig<BombTutorial>;

sealed class BombTutorial()
    : NoticeTutorial<BombTutorialConfig>("core.mechanic.tutorial.bomb.step1", "soft_core_bomb_01", "soft_core_bomb_02")
{
    protected override bool CanRun => true;

    protected override Func<bool> Watch() =>
        () => LevelModel.Locked != LockedValue.None || !LevelModel.ContainType<BombColorModel>();
}

sealed class ConveyorPainterLevelTutorialConfig : TutorialScriptConfig<ConveyorPainterLevelTutorial>;

sealed class ConveyorPainterLevelTutorial()
    : NoticeTutorial<ConveyorPainterLevelTutorialConfig>(
        "core.mechanic.tutorial.figurepaint.step1",
        "soft_core_conveyor_painter_01",
        "soft_core_conveyor_painter_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<ConveyorPainterModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<ConveyorPainterModel>(), piece => piece.IsActive);
}

sealed class ConveyorColorSlotTutorialConfig : TutorialScriptConfig<ConveyorColorSlotTutorial>;

sealed class ConveyorColorSlotTutorial()
    : NoticeTutorial<ConveyorColorSlotTutorialConfig>(
        "core.mechanic.tutorial.conveyorslot.step1",
        "soft_core_conveyor_slot_01"
    )
{
    protected override bool CanRun => LevelModel.ContainType<ConveyorColorSlotModel>();
}

sealed class FieldBlocksLevelTutorialConfig : TutorialScriptConfig<FieldBlocksLevelTutorial>;

sealed class FieldBlocksLevelTutorial()
    : NoticeTutorial<FieldBlocksLevelTutorialConfig>(
        "core.mechanic.tutorial.fieldblocks.step1",
        "soft_core_fieldblocks_01",
        "soft_core_fieldblocks_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<TowerModel>();

    protected override Func<bool> Watch() => NoneOf(LevelModel.GetObjects<TowerModel>(), piece => piece.IsActive);
}

sealed class FigureGeneratorLevelTutorialConfig : TutorialScriptConfig<FigureGeneratorLevelTutorial>;

sealed class FigureGeneratorLevelTutorial()
    : NoticeTutorial<FigureGeneratorLevelTutorialConfig>(
        "core.mechanic.tutorial.figuregenerator.step1",
        "soft_core_figure_generator_01",
        "soft_core_figure_generator_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<FigureGeneratorModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetObjects<FigGeneratorSlotModel>(), slot => slot.AnyFeature);
}

sealed class MysteryBlocksLevelTutorialConfig : TutorialScriptConfig<MysteryBlocksLevelTutorial>;

sealed class MysteryBlocksLevelTutorial()
    : NoticeTutorial<MysteryBlocksLevelTutorialConfig>(
        "core.mechanic.tutorial.mystery.step1",
        "soft_core_mystery_block_01",
        "soft_core_mystery_block_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<BlockMysteryModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<BlockMysteryModel>(), piece => piece.IsActive);
}

sealed class NewFormLevelTutorialConfig : TutorialScriptConfig<NewFormLevelTutorial>;

sealed class NewFormLevelTutorial()
    : NoticeTutorial<NewFormLevelTutorialConfig>(
        "core.mechanic.tutorial.new_shape.step1",
        "soft_core_new_forms_block_01"
    )
{
    protected override bool CanRun =>
        LevelModel.GetFeatures<BlockColorModel>().Any(block => block.Shape != BlockShape.Box);
}

sealed class PlagueFigureLevelTutorialConfig : TutorialScriptConfig<PlagueFigureLevelTutorial>;

sealed class PlagueFigureLevelTutorial()
    : NoticeTutorial<PlagueFigureLevelTutorialConfig>(
        "core.mechanic.tutorial.plaguefigure.step1",
        "soft_core_plaguefigure_01",
        "soft_core_plaguefigure_02"
    )
{
    protected override bool CanRun => LevelModel.ContainType<PlagueFigureModel>();

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<PlagueObserverModel>(), piece => piece.IsActive);
}

sealed class SpringBlocksLevelTutorialConfig : TutorialScriptConfig<SpringBlocksLevelTutorial>;

sealed class SpringBlocksLevelTutorial()
    : NoticeTutorial<SpringBlocksLevelTutorialConfig>(
        "core.mechanic.tutorial.springfigures.step1",
        "soft_core_spring_figures_01",
        "soft_core_spring_figures_02"
    )
{
    protected override bool CanRun => LevelModel.GetFeatures<IBlockColorFeature>().Any(block => block.Spring);

    protected override Func<bool> Watch() =>
        NoneOf(LevelModel.GetFeatures<IBlockColorFeature>(), block => block.Spring);
}
