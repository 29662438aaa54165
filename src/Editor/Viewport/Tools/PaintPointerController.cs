namespace Editor.Viewport;

/// <summary>The base of the paint tools: the pointer on the level's plane, the grid and the history.</summary>
abstract class PaintPointerController : IPaintController
{
    [Inject]
    protected readonly LevelModelEditor ModelEditor = null!;

    [Inject]
    protected readonly EditorViewManager ViewManager = null!;

    [Inject]
    protected readonly IUndoManager UndoManager = null!;

    [Inject]
    protected readonly PaintBlockContext BlockContext = null!;

    [Inject]
    protected readonly GridController GridController = null!;

    [Inject]
    protected readonly EditorInputController InputController = null!;

    [Inject]
    readonly EditorCameraController _camera = null!;

    [Inject]
    readonly UISolutionContext _windows = null!;

    public virtual bool Enabled => !_camera.IsActive && !_windows.HasBlocker;
    public bool IsActive { get; protected set; }

    /// <summary>The snapped pointer position at the start of a drag.</summary>
    protected Vector2 StartMousePosition { get; private set; }

    protected LevelRecords Records => ModelEditor.Records;

    public abstract void SetMode(BrushEditMode mode);

    public abstract bool MouseDown(MouseButton button);

    public virtual void MouseMove() { }

    public virtual void MouseUp(Vector2 uiPosition) { }

    protected Vector2 GetMousePosition(bool withSnap)
    {
        var position = ViewManager.ToLevel(InputController.Pointer);
        return withSnap ? GridController.SnapToGrid(position) : position;
    }

    protected void SaveStartMousePosition() => StartMousePosition = GetMousePosition(withSnap: true);

    protected Vector2 GetMouseOffset() => GetMousePosition(withSnap: true) - StartMousePosition;

    protected bool IsMovedMouse(float threshold) => GetMouseOffset().Length() > threshold;

    /// <summary>Returns the record of the frontmost slot or object under the pointer, or <c>null</c>.</summary>
    protected ILevelRecord? Pick() => ViewManager.RecordAt(InputController.Pointer);

    protected void AddAction(IUndoAction action) => UndoManager.AddAction(action);
}
