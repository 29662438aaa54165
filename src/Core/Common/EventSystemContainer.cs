namespace Core.Common;

/// <summary>
/// Blocks input during animations and routes Escape to the most recent listener. Wraps the running game's
/// <see cref="Input"/>; without a game, the static methods do nothing.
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

    /// <summary>Handles Escape. An inactive component swallows the press; a destroyed one is skipped.</summary>
    public interface IBackButtonListener
    {
        void OnBackButton();
    }

    public static EventSystemContainer? Instance => Running<EventSystemContainer>.TryService;

    /// <summary>The number of active blockers.</summary>
    public int Counter => _input.BlockCount;

    /// <summary>Whether to log every change of the blocker count with its context.</summary>
    public bool IsLogging { get; set; }

    /// <summary>Raised when the blocker count changes, with whether input is now allowed.</summary>
    public event Action<bool>? OnCounter;

    /// <summary>
    /// Blocks input until the handle is disposed. Handles from before a reset have no effect, so that disposing
    /// one late cannot lift a newer block.
    /// </summary>
    public static IDisposable? Block(object? context = null) => Instance?._input.Block(context);

    /// <summary>Blocks input, for flows that cannot keep a handle.</summary>
    public static void IncreaseBlockerCount(object? context = null, int count = 1)
    {
        if (Instance is not { } instance)
            return;
        for (var i = 0; i < count; i++)
            instance._raised.Push(instance._input.Block(context));
    }

    public static void DecreaseBlockerCount(object? context = null, int count = 1)
    {
        if (Instance is not { } instance)
            return;
        for (; count > 0 && instance._raised.TryPop(out var block); count--)
            block.Dispose();
        if (count > 0)
            Log.Warning($"[EventSystem] Blocker count < 0! ({-count})");
    }

    /// <summary>Removes all blockers and Escape listeners when the game state changes.</summary>
    public static void ResetBlockers(object? context = null)
    {
        if (Instance is not { } instance)
            return;
        instance._raised.Clear();
        instance._listeners.Clear();
        instance._input.Reset(context);
    }

    /// <summary>Adds a listener on top of the others. Registering twice adds it twice.</summary>
    public void RegisterBackButtonListener(IBackButtonListener? listener)
    {
        if (listener != null)
            _listeners.Add((listener, _input.OnBack(listener.OnBackButton)));
    }

    /// <summary>Removes the listener's topmost registration.</summary>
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
