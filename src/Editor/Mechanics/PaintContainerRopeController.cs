namespace Editor.Mechanics;

/// <summary>Ties the first pressed container to the second. A right press takes a container's rope away.</summary>
sealed class PaintContainerRopeController : PaintPointerController
{
    public override void SetMode(BrushEditMode mode)
    {
        IsActive = mode == BrushEditMode.ContainerRopeMode && !ModelEditor.IsGeneratorMode;
        ViewManager.EditorView.Choice = null;
    }

    public override bool MouseDown(MouseButton button)
    {
        var container = Pick() is ContainerSlotData slot ? Records.OwnerOf(slot) as ContainerData : null;
        if (button == MouseButton.Right && container != null)
        {
            var rope = Records.FeatureOf<ContainerRopeData>(container.ID);
            if (rope != null)
                AddAction(new RemoveObjectUndo(rope));
            return rope != null;
        }
        var isUsable = container is { Generator: false } && !Records.Has<PhantomBoxData>(container.ID);
        if (ViewManager.EditorView.Choose(isUsable ? container : null) is { } first)
            AddAction(new CreateContainerRopeUndo(first, container!));
        return false;
    }
}
