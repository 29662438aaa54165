namespace Editor.Cells;

/// <summary>
/// The base of the tower and picture tools. In its own mode it paints one owner cell by cell; in the other modes it
/// drags any such owner.
/// </summary>
abstract class PaintCellsController<TOwner, TSlot>(BrushEditMode ownMode, MouseButton dragButton)
    : PaintDragController,
        IInitialize
    where TOwner : ObjectData
    where TSlot : ObjectData
{
    [Inject]
    protected readonly EventDispatcher Dispatcher = null!;

    [Inject]
    readonly PaintManager _paint = null!;

    [Inject]
    readonly SlotBrush _brush = null!;

    [Inject]
    readonly BombColorFeatureWindow _bombWindow = null!;

    MouseButton? _paintButton;
    Vector2 _lastPosition;
    Vector2Int? _lastCell;

    /// <summary>The tower or picture box that is being painted, or <c>null</c> outside the tool's mode.</summary>
    public TOwner? Owner { get; private set; }

    protected IEnumerable<TSlot> Slots => Owner == null ? [] : Records.OwnedBy(Owner.ID).OfType<TSlot>();
    protected abstract LevelEditorGridLayout Layout { get; }

    public virtual void Initialize() => ModelEditor.OnLevelChanged += FollowLevel;

    /// <summary>Enters the tool's mode for an owner.</summary>
    public void Edit(TOwner owner)
    {
        _paint.ChangeBrushMode(BrushEditMode.None);
        Owner = owner;
        _paint.ChangeBrushMode(ownMode);
    }

    public override void SetMode(BrushEditMode mode)
    {
        base.SetMode(mode);
        _paintButton = null;
        if (mode != ownMode)
            Owner = null;
        Layout.IsActive = Owner != null;
        OnModeSet();
    }

    public override bool MouseDown(MouseButton button)
    {
        if (Owner == null)
        {
            if (button == dragButton && Pick() is TSlot slot && Records.OwnerOf(slot) is TOwner owner)
                BeginDrag(owner, position => new MoveObjectDataModelUndo(owner, position));
            return false;
        }
        if (Pick() is TSlot pressed && Records.FeatureOf<BombColorData>(pressed.ID) is { } bomb)
        {
            _bombWindow.Show([bomb]);
            return true;
        }
        _paintButton = button == MouseButton.Middle ? null : button;
        _lastPosition = GetMousePosition(withSnap: false);
        _lastCell = null;
        return button == MouseButton.Right;
    }

    public override void MouseMove()
    {
        base.MouseMove();
        if (_paintButton is not { } button || Owner == null || !Records.Contains(Owner))
            return;

        // A fast stroke crosses several cells in one frame.
        var position = GetMousePosition(withSnap: false);
        var steps = 1 + (int)(2 * Vector2.Distance(_lastPosition, position) / Layout.BlockSize);
        for (var i = 0; i <= steps; i++)
            Paint(Layout.GetCoord(Vector2.Lerp(_lastPosition, position, (float)i / steps)), button);
        _lastPosition = position;
    }

    public override void MouseUp(Vector2 uiPosition)
    {
        base.MouseUp(uiPosition);
        _paintButton = null;
    }

    protected override bool WorksIn(BrushEditMode mode) => mode != BrushEditMode.Conveyor;

    /// <summary>Called after every change of the brush mode.</summary>
    protected abstract void OnModeSet();

    /// <summary>Places the grid. Called after a change of the level while there is an <see cref="Owner"/>.</summary>
    protected abstract void Refresh();

    /// <summary>Returns the slot that painting acts on in a cell, or <c>null</c>.</summary>
    protected abstract TSlot? SlotAt(Vector2Int cell);

    /// <summary>Returns the command that fills an empty cell, or <c>null</c> if nothing can be painted.</summary>
    protected abstract AddCellUndo? CreateCell(Vector2Int cell);

    void Paint(Vector2Int cell, MouseButton button)
    {
        if (cell == _lastCell)
            return;
        _lastCell = cell;
        if (SlotAt(cell) is { } slot)
            _brush.PaintCell(slot, erases: button == MouseButton.Right);
        else if (button == MouseButton.Left && CreateCell(cell) is { } add)
            AddAction(add);
    }

    void FollowLevel()
    {
        if (Owner == null)
            return;
        if (Records.Contains(Owner))
            Refresh();
        else
            _paint.ChangeBrushMode(BrushEditMode.None);
    }
}
