namespace Editor.Viewport;

/// <summary>What the editor's camera shows.</summary>
sealed record EditorCameraView(Vector2 Position, float HalfHeight, float Tilt);

/// <summary>Moves the editor's camera while Shift is held, and tilts it to the game's angle.</summary>
sealed class EditorCameraController(
    CameraController controller,
    [Inject(Id = Camera.Gameplay)] Camera camera,
    LevelEditorSettings settings,
    EditorInputController input,
    UISolutionContext windows,
    LevelEditorStateContext context
) : IInitialize
{
    const float GameAngle = 20;

    /// <summary>Whether the pointer belongs to the camera instead of the paint tools.</summary>
    public bool IsActive => input.ShiftPressed && !windows.HasBlocker && !input.IsCameraMoveBlocked;

    public EditorCameraView View => new(controller.TargetWorldPosition, controller.TargetZoom, camera.Tilt);

    public void Initialize()
    {
        var view = context.Params.View ?? new(Vector2.UnitX, settings.CameraZoom, 0);
        controller.Initialize(
            settings.MinWorldPosition,
            settings.MaxWorldPosition,
            view.Position,
            settings.Bounds,
            view.HalfHeight
        );
        camera.Tilt = view.Tilt;
    }

    public void OnWheel(PointerEvent e)
    {
        if (IsActive && e.Wheel != 0)
            controller.SetZoom(-Math.Sign(e.Wheel) * settings.WheelZoomStep, e.At);
    }

    public void SetGameAngle(bool isTilted) => camera.Tilt = isTilted ? GameAngle : 0;

    public void SwitchStateGameAngle() => SetGameAngle(camera.Tilt == 0);
}

/// <summary>Drags the camera.</summary>
sealed class PaintCameraController(
    EditorCameraController camera,
    CameraController controller,
    EditorInputController input
) : IPaintController
{
    public bool Enabled => camera.IsActive;
    public bool IsActive => true;

    public void SetMode(BrushEditMode mode) { }

    public bool MouseDown(MouseButton button)
    {
        controller.BeginDrag(input.Pointer);
        return false;
    }

    public void MouseMove() => controller.UpdateDrag(input.Pointer);

    public void MouseUp(Vector2 uiPosition) => controller.EndDrag();
}
