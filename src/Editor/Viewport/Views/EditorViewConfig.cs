namespace Editor.Viewport;

/// <summary>Names the view of each kind of model in the editor: the game's own, or one with the editor's marks.</summary>
sealed class EditorViewConfig : IMechanic
{
    public void Describe(MechanicPlan plan) =>
        plan.View<ConveyorSegmentModel, ConveyorSegmentEditorView>(ViewPlace.Objects)
            .View<ConveyorPainterModel, ConveyorPainterView>(ViewPlace.Features)
            .View<ConveyorReverseModel, ConveyorReverseView>(ViewPlace.Objects)
            .View<ContainerModel, ContainerEditorView>(ViewPlace.Containers)
            .View<ContainerSlotModel, ContainerSlotEditorView>(ViewPlace.ContainerSlots)
            .View<GeneratorModel, GeneratorView>(ViewPlace.Generators)
            .View<FigureGeneratorModel, FigureGeneratorEditorView>(ViewPlace.FigureGenerators)
            .View<FigGeneratorSlotModel, FigGeneratorSlotView>(ViewPlace.FigureGeneratorSlots)
            .View<TowerModel, TowerView>(ViewPlace.Towers)
            .View<TowerSlotModel, TowerSlotView>(ViewPlace.TowerSlots)
            .View<PictureBoxModel, PictureBoxEditorView>(ViewPlace.Containers)
            .View<PictureSlotModel, PictureSlotEditorView>(ViewPlace.Objects)
            .View<CurtainModel, CurtainEditorView>(ViewPlace.Curtains)
            .View<BlockColorModel, BlockColorView>(ViewPlace.Features)
            .View<BlockBoxModel, BlockBoxEditorView>(ViewPlace.Features)
            .View<BlockMysteryModel, BlockMysteryEditorView>(ViewPlace.Features)
            .View<BlockHiddenModel, BlockHiddenEditorView>(ViewPlace.Features)
            .View<BombColorModel, BombColorView>(ViewPlace.Features)
            .View<PlagueFigureModel, PlagueFigureView>(ViewPlace.Features)
            .View<ContainerPairKeyModel, ContainerPairKeyView>(ViewPlace.Features)
            .View<ContainerPairBlockerModel, ContainerPairBlockerEditorView>(ViewPlace.Features)
            .View<ContainerBlockerModel, ContainerBlockerView>(ViewPlace.Features)
            .View<PhantomBoxModel, PhantomBoxView>(ViewPlace.Features)
            .View<HalfLockerContainerModel, HalfLockerContainerView>(ViewPlace.Features)
            .View<FlippingContainerModel, FlippingContainerEditorView>(ViewPlace.Features)
            .View<LinkedLidBlockerModel, LinkedLidBlockerEditorView>(ViewPlace.Features)
            .View<LinkedLidConnectionModel, LinkedLidConnectionEditorView>(ViewPlace.Features)
            .View<SlidingDoorModel, SlidingDoorEditorView>(ViewPlace.Features);
}
