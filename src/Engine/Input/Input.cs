namespace Engine;

/// <summary>The input queue. The window and tests post events; the interface and the level subscribe.</summary>
public sealed class Input
{
    readonly Queue<object> _posted = new();
    readonly List<Handle> _back = [];
    readonly HashSet<Key> _keysDown = [];
    readonly List<Handle> _captures = [];
    int _generation,
        _blocks;

    public event Action<PointerEvent>? Pointer;

    /// <summary>Raised for the interface with <see cref="KeyEvent.Command"/>, except for Escape and modifiers.</summary>
    public event Action<Key>? Pressed;

    /// <summary>Raised when any key goes down or repeats, unless input is blocked.</summary>
    public event Action<KeyEvent>? KeyDown;

    /// <summary>Raised when a key is released, even while input is blocked, so that no key appears stuck.</summary>
    public event Action<KeyEvent>? KeyUp;

    /// <summary>Raised once per key press, even while input is blocked. For keys that work in every state.</summary>
    public event Action<KeyEvent>? GlobalKeyDown;

    public event Action<string>? Typed;

    /// <summary>Raised when input becomes blocked. Subscribers must release any press in progress.</summary>
    public event Action? Blocked;

    /// <summary>Raised with the old and new block count and the context of the change.</summary>
    public event Action<int, int, object?>? BlocksChanged;

    /// <summary>Whether a text field is being edited, so that the system may show its input method.</summary>
    public bool WantsText { get; set; }

    public bool IsBlocked => _blocks > 0 && _captures.Count == 0;
    public int BlockCount => _blocks;
    public int BackListenerCount => _back.Count;

    public bool IsDown(Key key) => _keysDown.Contains(key);

    public void Post(PointerEvent e) => _posted.Enqueue(e);

    public void Post(KeyEvent e) => _posted.Enqueue(e);

    /// <summary>Posts a key press and its release.</summary>
    public void Post(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Post(new KeyEvent(key, modifiers));
        Post(new KeyEvent(key, modifiers, IsDown: false));
    }

    public void Post(string text) => _posted.Enqueue(text);

    /// <summary>Blocks input until the handle is disposed: <c>using (input.Block()) await …</c></summary>
    public IDisposable Block(object? context = null)
    {
        Change(_blocks + 1, context);
        if (_blocks == 1 && IsBlocked)
            Blocked?.Invoke();
        return new Handle(this, _generation, null, context);
    }

    /// <summary>
    /// Adds an Escape listener until the handle is disposed. Only the newest listener is called. If it is a method of
    /// a component, it is removed once the component is destroyed, and Escape is ignored while the component is
    /// inactive.
    /// </summary>
    public IDisposable OnBack(Action listener)
    {
        var handle = new Handle(this, _generation, listener, null);
        _back.Add(handle);
        return handle;
    }

    /// <summary>
    /// Gives input to an overlay that covers the whole view, until the handle is disposed. Meanwhile blocks are
    /// ignored, <see cref="KeyDown"/> is not raised, and Escape calls the newest <paramref name="back"/>.
    /// </summary>
    public IDisposable Capture(Action back)
    {
        Blocked?.Invoke();
        _captures.Add(new Handle(this, _generation, back, null));
        return _captures[^1];
    }

    /// <summary>Removes all blocks and Escape listeners. Existing handles no longer have any effect.</summary>
    public void Reset(object? context = null)
    {
        _generation++;
        _back.Clear();
        if (_blocks > 0)
            Change(0, context);
    }

    internal void Dispatch()
    {
        while (_posted.TryDequeue(out var next))
        {
            try
            {
                switch (next)
                {
                    case PointerEvent pointer when !IsBlocked:
                        Pointer?.Invoke(pointer);
                        break;
                    case KeyEvent { IsDown: true } key:
                        OnKeyDown(key);
                        break;
                    case KeyEvent key:
                        _keysDown.Remove(key.Key);
                        KeyUp?.Invoke(key);
                        break;
                    case string text when !IsBlocked:
                        Typed?.Invoke(text);
                        break;
                }
            }
            catch (Exception ex)
            {
                Log.Error($"[Input] {ex.Message}", ex);
            }
        }
    }

    void OnKeyDown(KeyEvent e)
    {
        _keysDown.Add(e.Key);
        if (!e.IsRepeat)
            GlobalKeyDown?.Invoke(e);
        if (IsBlocked)
            return;
        if (_captures.Count == 0)
            KeyDown?.Invoke(e);
        if (e is { Key: Key.Escape, IsRepeat: false })
            (_captures.LastOrDefault()?.Listener ?? GoBack)();
        else if (e.Key is not (Key.Escape or Key.Shift or Key.Control or Key.Alt))
            Pressed?.Invoke(e.Command);
    }

    void GoBack()
    {
        while (_back.Count > 0 && _back[^1].Owner is { IsDestroyed: true })
            _back.RemoveAt(_back.Count - 1);
        if (_back.Count > 0 && _back[^1].Owner is not { IsActive: false })
            _back[^1].Listener!();
    }

    void Change(int blocks, object? context)
    {
        var before = _blocks;
        _blocks = blocks;
        BlocksChanged?.Invoke(before, blocks, context);
    }

    sealed class Handle(Input input, int generation, Action? listener, object? context) : IDisposable
    {
        bool _isDone;

        public Action? Listener => listener;
        public Component? Owner => listener?.Target as Component;

        public void Dispose()
        {
            if (_isDone)
                return;
            _isDone = true;
            if (input._captures.Remove(this))
                return;
            if (listener != null)
                input._back.Remove(this);
            else if (generation == input._generation)
                input.Change(input._blocks - 1, context);
        }
    }
}
