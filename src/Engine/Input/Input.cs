namespace Engine;

/// <summary>The input queue. The window and tests post events; the interface and the level subscribe.</summary>
public sealed class Input
{
    readonly Queue<object> _posted = new();
    readonly List<Handle> _back = [];
    int _generation,
        _blocks;

    public event Action<PointerEvent>? Pointer;
    public event Action<Key>? Pressed;
    public event Action<string>? Typed;

    /// <summary>Raised when input becomes blocked. Subscribers must release any press in progress.</summary>
    public event Action? Blocked;

    /// <summary>Raised with the old and new block count and the context of the change.</summary>
    public event Action<int, int, object?>? BlocksChanged;

    /// <summary>Whether a text field is being edited, so that the system may show its input method.</summary>
    public bool WantsText { get; set; }

    public bool IsBlocked => _blocks > 0;
    public int BlockCount => _blocks;
    public int BackListenerCount => _back.Count;

    public void Post(PointerEvent e) => _posted.Enqueue(e);

    public void Post(Key key) => _posted.Enqueue(key);

    public void Post(string text) => _posted.Enqueue(text);

    /// <summary>Blocks input until the handle is disposed: <c>using (input.Block()) await …</c></summary>
    public IDisposable Block(object? context = null)
    {
        Change(_blocks + 1, context);
        if (_blocks == 1)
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
            if (IsBlocked)
                continue;
            try
            {
                switch (next)
                {
                    case PointerEvent pointer:
                        Pointer?.Invoke(pointer);
                        break;
                    case Key.Escape:
                        GoBack();
                        break;
                    case Key key:
                        Pressed?.Invoke(key);
                        break;
                    case string text:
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
            if (listener != null)
                input._back.Remove(this);
            else if (generation == input._generation)
                input.Change(input._blocks - 1, context);
        }
    }
}
