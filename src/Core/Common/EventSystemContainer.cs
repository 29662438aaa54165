namespace Core.Common;

/// <summary>
/// Switches the player's input off while anything animates, and brings Escape to whoever came last. A front of the running game's
/// <see cref="Input"/>; without a game its static operations do nothing.
/// </summary>
public sealed class EventSystemContainer
{
    readonly Input _input;
    readonly Stack<IDisposable> _raised = new();
    readonly List<(IBackButtonListener Listener, IDisposable Handle)> _listeners = [];

    public EventSystemContainer(Input input)
    {
        _input = input;
        input.BlocksChanged += OnBlocksChanged;
    }

    /// <summary>An inactive component keeps the press from those below it, a destroyed one is passed over.</summary>
    public interface IBackButtonListener
    {
        void OnBackButton();
    }

    public static EventSystemContainer? Instance => Running<EventSystemContainer>.TryService;

    /// <summary>How many keep the input off.</summary>
    public int Counter => _input.BlockCount;

    /// <summary>Logs every change with who wanted it.</summary>
    public bool IsLogging { get; set; }

    /// <summary>Whether input is allowed now.</summary>
    public event Action<bool>? OnCounter;

    /// <summary>
    /// No input until the handle is disposed: <c>using (EventSystemContainer.Block(this)) await …</c>. One from before a reset has no
    /// effect any more, so that a late end opens nothing that others closed.
    /// </summary>
    public static IDisposable? Block(object? context = null) => Instance?._input.Block(context);

    /// <summary>For flows that cannot keep a handle.</summary>
    public static void IncreaseBlockerCount(object? context = null, int count = 1)
    {
        if (Instance is not { } it)
            return;
        for (var i = 0; i < count; i++)
            it._raised.Push(it._input.Block(context));
    }

    public static void DecreaseBlockerCount(object? context = null, int count = 1)
    {
        if (Instance is not { } it)
            return;
        for (; count > 0 && it._raised.TryPop(out var block); count--)
            block.Dispose();
        if (count > 0)
            Log.Warning($"[EventSystem] Blocker count < 0! ({-count})");
    }

    /// <summary>A new game state begins: nobody blocks any more, nobody waits for Escape.</summary>
    public static void ResetBlockers(object? context = null)
    {
        if (Instance is not { } it)
            return;
        it._raised.Clear();
        it._listeners.Clear();
        it._input.Reset(context);
    }

    /// <summary>On top of all others. One that registers twice has two places.</summary>
    public void RegisterBackButtonListener(IBackButtonListener? listener)
    {
        if (listener != null)
            _listeners.Add((listener, _input.OnBack(listener.OnBackButton)));
    }

    /// <summary>Gives up the topmost place.</summary>
    public void UnregisterBackButtonListener(IBackButtonListener? listener)
    {
        var at = _listeners.FindLastIndex(l => l.Listener == listener);
        if (at < 0)
            return;
        _listeners[at].Handle.Dispose();
        _listeners.RemoveAt(at);
    }

    void OnBlocksChanged(int before, int now, object? context)
    {
        if (IsLogging)
            Log.Info($"[EventSystem] Blocker count changed {before} -> {now} | {NameOf(context)}");
        OnCounter?.Invoke(now == 0);
    }

    static string NameOf(object? context) =>
        context switch
        {
            null => "null",
            string text => text,
            Type type => type.FullName!,
            _ => context.GetType().FullName!,
        };
}
