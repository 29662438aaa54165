namespace Editor.Viewport;

/// <summary>A tool that edits the level with the pointer.</summary>
interface IPaintController
{
    /// <summary>Whether the tool may take a press now.</summary>
    bool Enabled { get; }

    /// <summary>Whether the tool works in the current brush mode.</summary>
    bool IsActive { get; }

    void SetMode(BrushEditMode mode);

    /// <returns>Whether the tool handled the press. A right press that no tool handles opens the menu.</returns>
    bool MouseDown(MouseButton button);

    void MouseMove();

    void MouseUp(Vector2 uiPosition);
}

/// <summary>Holds the brush mode, and passes a gesture to every tool that was enabled and active at its press.</summary>
sealed class PaintManager
{
    readonly List<IPaintController> _paintControllers = [];
    readonly List<IPaintController> _workControllers = [];
    bool _isPressed,
        _takesMoves;

    /// <summary>Raised after every choice of a mode.</summary>
    public event Action? OnBrushModeChanged;

    public BrushEditMode BrushEditMode { get; private set; }
    public IReadOnlyList<IPaintController> PaintControllers => _paintControllers;

    public void RegisterPaintController(IPaintController tool)
    {
        tool.SetMode(BrushEditMode.None);
        _paintControllers.Add(tool);
    }

    /// <summary>Chooses a mode. Choosing the current one again switches editing off.</summary>
    public void ChangeBrushMode(BrushEditMode mode)
    {
        _takesMoves = false;
        BrushEditMode = mode == BrushEditMode ? BrushEditMode.None : mode;
        foreach (var tool in _paintControllers)
            tool.SetMode(BrushEditMode);
        OnBrushModeChanged?.Invoke();
    }

    /// <returns>Whether a tool handled the press. One that comes during another press counts as handled.</returns>
    public bool OnMouseDown(MouseButton button)
    {
        if (_isPressed)
            return true;
        _isPressed = _takesMoves = true;
        _workControllers.Clear();
        _workControllers.AddRange(_paintControllers.Where(static tool => tool.Enabled && tool.IsActive));
        var isHandled = false;
        foreach (var tool in _workControllers)
            isHandled |= tool.MouseDown(button);
        return isHandled;
    }

    public void OnMouseMove()
    {
        if (_takesMoves)
            foreach (var tool in _workControllers)
                tool.MouseMove();
    }

    public void OnMouseUp(Vector2 uiPosition)
    {
        if (!_isPressed)
            return;
        _isPressed = _takesMoves = false;
        foreach (var tool in _workControllers)
            tool.MouseUp(uiPosition);
    }
}
