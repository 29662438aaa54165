namespace Core.UI;

/// <summary>A part of a screen that some feature brings. Lives from its injection until it is rejected or its host closes.</summary>
public abstract class UIModule : UIBase
{
    CancellationTokenSource? _cancellation;

    public string InstanceID => Wish.InstanceID;
    public int Order => Wish.Order;

    /// <summary>Cancelled when it is filled anew or taken away.</summary>
    protected CancellationToken DestroyCancellationToken => _cancellation?.Token ?? new(true);

    private protected UIModuleInjection Wish { get; private set; } = null!;

    /// <summary>For each injection, before it is seen.</summary>
    protected virtual Task OnInitialize(CancellationToken ct) => Task.CompletedTask;

    /// <summary>Taken away.</summary>
    protected virtual void OnDestroyed() { }

    internal virtual Task Initialize(UIModuleInjection injection, CancellationToken ct)
    {
        _cancellation?.Cancel();
        _cancellation = CancellationTokenSource.CreateLinkedTokenSource(ct, Object.Gone);
        Wish = injection;
        return OnInitialize(_cancellation.Token);
    }

    internal virtual void Teardown()
    {
        if (_cancellation == null) return;
        _cancellation.Cancel();
        _cancellation = null;
        Log.Guard(OnDestroyed);
    }

    protected override void Destroyed() => Teardown();
}

/// <inheritdoc/>
public abstract class UIModule<TInjection> : UIModule where TInjection : UIModuleInjection
{
    protected TInjection Injection => (TInjection)Wish;

    internal override Task Initialize(UIModuleInjection injection, CancellationToken ct) =>
        injection is TInjection ? base.Initialize(injection, ct) : throw new ArgumentException("Invalid argument type", nameof(injection));
}
