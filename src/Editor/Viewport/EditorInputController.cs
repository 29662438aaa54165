namespace Editor.Viewport;

/// <summary>The editor's shortcuts, and where the pointer is with which modifiers.</summary>
sealed class EditorInputController(
    Input input,
    UISolutionContext windows,
    EditorLayersManager layers,
    SelectionManager selection,
    SelectObjectsContext objects
) : IDisposable
{
    readonly List<(Key Key, KeyModifiers Modifiers, Action Action)> _hotkeys = [];
    readonly HashSet<Key> _listenKeys = [];
    readonly HashSet<object> _cameraMoveBlockers = [];

    [Inject]
    readonly DependencyContainer _services = null!;

    KeyModifiers _modifiers;

    /// <summary>Raised for the keys given to <see cref="AddListenKey"/>.</summary>
    public event Action<Key>? OnKeyPressed;

    public event Action? OnCopyPressed;
    public event Action? OnPastePressed;

    /// <summary>The pointer's position in the view.</summary>
    public Vector2 Pointer { get; private set; }

    public bool ShiftPressed => _modifiers.HasFlag(KeyModifiers.Shift) || input.IsDown(Key.Shift);
    public bool CtrlPressed => _modifiers.HasFlag(KeyModifiers.Control) || input.IsDown(Key.Control);
    public bool AltPressed => _modifiers.HasFlag(KeyModifiers.Alt) || input.IsDown(Key.Alt);
    public bool IsCameraMoveBlocked => _cameraMoveBlockers.Count > 0;

    public void Initialize(ILevelEditorLocal document)
    {
        AddHotkey(Key.S, () =>
        {
            selection.ClearSelection();
            objects.ClearSelection();
        });
        AddHotkey(Key.A, ChangeCameraAngle);
        AddHotkey(Key.F, ChangeCameraAngle);
        AddHotkey(Key.Z, document.Undo, KeyModifiers.Alt);
        AddHotkey(Key.Y, document.Redo, KeyModifiers.Alt);
        AddHotkey(Key.C, () => OnCopyPressed?.Invoke(), KeyModifiers.Alt);
        AddHotkey(Key.V, () => OnPastePressed?.Invoke(), KeyModifiers.Alt);
        AddHotkey(Key.Z, layers.ActivateNextDownLayer);
        AddHotkey(Key.X, layers.DeactivateNextDownLayer);
        AddHotkey(Key.C, layers.DeactivateNextTopLayer);
        AddHotkey(Key.V, layers.ActivateNextTopLayer);
        input.KeyDown += OnKeyDown;
        input.KeyUp += OnKeyUp;
        input.Pointer += Track;
    }

    public void Dispose()
    {
        input.KeyDown -= OnKeyDown;
        input.KeyUp -= OnKeyUp;
        input.Pointer -= Track;
    }

    /// <summary>Adds a shortcut. The first one that matches a key and its exact modifiers runs.</summary>
    public void AddHotkey(Key key, Action action, KeyModifiers modifiers = KeyModifiers.None) =>
        _hotkeys.Add((key, modifiers, action));

    public void AddListenKey(Key key) => _listenKeys.Add(key);

    public void RemoveListenKey(Key key) => _listenKeys.Remove(key);

    public void IncreaseMoveBlocker(object owner) => _cameraMoveBlockers.Add(owner);

    public void DecreaseMoveBlocker(object owner) => _cameraMoveBlockers.Remove(owner);

    public void ChangeCameraAngle() => _services.Get<EditorCameraController>().SwitchStateGameAngle();

    public void Track(PointerEvent e)
    {
        if (e.Kind == PointerKind.Cancel)
            return;
        Pointer = e.At;
        _modifiers = e.Modifiers;
    }

    void OnKeyDown(KeyEvent e)
    {
        _modifiers = e.Modifiers;
        if (e.IsRepeat || windows.HasBlocker)
            return;
        _hotkeys.Find(hotkey => hotkey.Key == e.Key && hotkey.Modifiers == e.Modifiers).Action?.Invoke();
        if (_listenKeys.Contains(e.Key))
            OnKeyPressed?.Invoke(e.Key);
    }

    void OnKeyUp(KeyEvent e) => _modifiers = e.Modifiers;
}
