namespace Core.Common;

/// <summary>Runs a callback at the end of a block, once. One that fails is not forgotten.</summary>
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
