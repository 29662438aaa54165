namespace Core.UI;

/// <summary>A module as its host sees it.</summary>
public interface IUIModule
{
    string InstanceID { get; }
}

/// <summary>A part of a screen supplied by a feature. It lives until it is rejected or its host closes.</summary>
public abstract class UIModule : UIBase, IUIModule
{
    CancellationTokenSource? _cancellation;

    public string InstanceID => Injected.InstanceID;
    public int Order => Injected.Order;

    /// <summary>Cancelled when the module is initialized again or removed.</summary>
    protected CancellationToken DestroyCancellationToken => _cancellation?.Token ?? new(true);

    private protected IUIModuleInjection Injected { get; private set; } = null!;

    /// <summary>Called for each injection, before the module becomes visible.</summary>
    protected virtual Task OnInitialize(CancellationToken ct) => Task.CompletedTask;

    /// <summary>Called when the module is removed.</summary>
    protected virtual void OnDestroyed() { }

    internal virtual Task Initialize(IUIModuleInjection injection, CancellationToken ct)
    {
        Cancel();
        _cancellation = CancellationTokenSource.CreateLinkedTokenSource(ct, Object.DestroyToken);
        Injected = injection;
        return OnInitialize(_cancellation.Token);
    }

    internal virtual void Teardown()
    {
        if (_cancellation == null)
            return;
        Cancel();
        Log.Guard(OnDestroyed);
    }

    private protected static T Cast<T>(IUIModuleInjection injection)
        where T : class, IUIModuleInjection =>
        injection as T ?? throw new ArgumentException("Invalid argument type", nameof(injection));

    protected override void Destroyed() => Teardown();

    /// <summary>Cancelling alone would leave the source registered with the tokens that it is linked to.</summary>
    void Cancel()
    {
        using var cancellation = _cancellation;
        cancellation?.Cancel();
        _cancellation = null;
    }
}

/// <inheritdoc/>
public abstract class UIModule<TInjection> : UIModule
    where TInjection : class, IUIModuleInjection
{
    protected TInjection Injection => (TInjection)Injected;

    internal override Task Initialize(IUIModuleInjection injection, CancellationToken ct) =>
        base.Initialize(Cast<TInjection>(injection), ct);
}
