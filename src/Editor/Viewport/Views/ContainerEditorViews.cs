namespace Editor.Viewport;

/// <summary>A container with an outline if it is a mystery, and its place in a generator's queue.</summary>
sealed class ContainerEditorView : ContainerView
{
    static readonly Sprite Border = TrayArt.Halo;

    GeneratorData? _generator;

    /// <summary>The place in the queue of the edited generator, from 1, or <c>null</c>.</summary>
    public int? Label => _generator?.Containers.IndexOf(Model.ID) + 1;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        base.UpdateView(format);
        Root.IsActiveSelf = true;
        _generator = Model.IsGenerator ? (format as EditorViewManager)?.Context.SelectedGenerator : null;
    }

    protected override void Added()
    {
        base.Added();
        DrawnPart.AddTo(Object, Depth.Lock, DrawMystery);
        DrawnPart.AddTo(Object, Depth.Highlight, DrawLabel);
    }

    void DrawMystery(Painter painter)
    {
        if (Model.Data.Mystery)
            painter.DrawBox(Border, Vector2.Zero, FrameSize, EditorMarks.Mystery, -90 * QuarterTurns);
    }

    void DrawLabel(Painter painter)
    {
        if (Label is { } label && Model.Slots is [var first, ..])
            painter.DrawTag(first.Position.ToRecipeUnits(), label);
    }
}

/// <summary>A slot that shows what it requires above its block, unless the container's color says it all.</summary>
sealed class ContainerSlotEditorView : ContainerSlotView
{
    SceneObject _mark = null!;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        base.UpdateView(format);
        var plain = new BlockKey(Model.SlotKey.Color, BlockShape.Box);
        _mark.IsActiveSelf =
            Model.OwnerModel.Kind.HasFrame && Model.OwnerModel.Slots.Any(slot => slot.SlotKey != plain);
    }

    protected override void Added()
    {
        base.Added();
        _mark = DrawnPart.AddTo(Object, Depth.Block + 2 * Depth.OverBlock, painter =>
            painter.DrawRequirement(Views.Palette, Model.SlotKey)
        );
    }
}

/// <summary>Marks a lock without keys and cords without colors, which lock nothing yet.</summary>
sealed class ContainerPairBlockerEditorView : ContainerPairBlockerView
{
    protected override void Draw(Painter painter)
    {
        var before = painter.At;
        base.Draw(painter);
        painter.At = before;
        if (Model.ColorsCount == 0)
            painter.DrawTag(
                Vector2.Zero,
                0,
                Model.BlockerSkin == ContainerPairBlockerSkin.CutRope ? Icons.Rope : null,
                ToolArt.Warning
            );
    }
}

interface ICornerMark
{
    /// <summary>Where the mark is in the level.</summary>
    Vector3 MarkPosition { get; }
}

/// <summary>Base class of the marks at a container's corner. They leave the blocks visible, unlike the game's covers.</summary>
/// <param name="corner">The corner, as the signs of its offset with y pointing down.</param>
abstract class CornerMarkView<TModel>(Vector2 corner, Sprite icon)
    : ContainerFeatureView<TModel>(Depth.Highlight),
        ICornerMark
    where TModel : class, IContainerFeature
{
    protected abstract int Number { get; }

    public Vector3 MarkPosition =>
        (Pose.Identity with { Position = new(corner * Size / 2 * new Vector2(1, -1) * LevelScene.UnitSize, 0) })
            .Under(Object.WorldPose())
            .Position;

    protected override void Draw(Painter painter)
    {
        painter.Move(corner * Size / 2);
        TurnUpright(painter);
        painter.DrawTag(Vector2.Zero, Number, icon, Number == 0 ? ToolArt.Warning : null);
    }
}

sealed class LinkedLidBlockerEditorView() : CornerMarkView<LinkedLidBlockerModel>(new(1, -1), EditorMarks.Lid)
{
    protected override int Number => Model.LinksData.Count;
}

sealed class LinkedLidConnectionEditorView() : CornerMarkView<LinkedLidConnectionModel>(new(-1, 1), EditorMarks.Plug)
{
    protected override int Number => Model.Data.LidIds.Count;
}

sealed class SlidingDoorEditorView() : CornerMarkView<SlidingDoorModel>(new(1, 1), EditorMarks.Door)
{
    protected override int Number => Model.RequiredButtons;
}

/// <summary>Marks both sides of a flipping pair with the id of the front one.</summary>
sealed class FlippingContainerEditorView() : CornerMarkView<FlippingContainerModel>(new(-1, -1), Icons.Update)
{
    protected override int Number => Model.Master ? Model.OwnerID : Model.LinkedId;
}
