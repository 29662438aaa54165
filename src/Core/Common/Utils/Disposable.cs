namespace Core.Common;

/// <summary>Runs a callback once on disposal. If it throws, the next disposal runs it again.</summary>
public sealed class Disposable(Action callback) : IDisposable
{
    Action? _callback = callback;

    public bool Disposed => _callback == null;

    public void Dispose()
    {
        _callback?.Invoke();
        _callback = null;
    }
}
