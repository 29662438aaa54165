namespace Core.UI;

/// <summary>An injection whose module has show and hide animations that the feature can await.</summary>
public abstract class UIModuleInjectionExtended(string key, string rootID, string instanceID, int order = 0)
    : UIModuleInjection(key, rootID, instanceID, order)
{
    readonly CancellationTokenSource _cancellation = new();

    public Completion ShowSource { get; } = new();
    public Completion HideSource { get; } = new();
    public CancellationToken CancellationToken => _cancellation.Token;

    /// <summary>Cancels the token and everything that awaits the injection.</summary>
    public void OnDestroy()
    {
        if (_cancellation.IsCancellationRequested)
            return;
        _cancellation.Cancel();
        ShowSource.TryCancel();
        HideSource.TryCancel();
        OnDestroyed();
    }

    protected virtual void OnDestroyed() { }
}

/// <summary>A module that its host shows and hides. Showing cancels a running hide, and vice versa.</summary>
public abstract class UIInjectionView : UIModule
{
    CancellationTokenSource? _showing,
        _hiding;

    private protected UIModuleInjectionExtended ExtendedInjection => (UIModuleInjectionExtended)Injected;

    public async Task Show(bool immediate = false, CancellationToken ct = default)
    {
        if (!HasInjection())
            return;
        _hiding?.Cancel();
        using var showing = _showing = CancellationTokenSource.CreateLinkedTokenSource(
            ct,
            ExtendedInjection.CancellationToken
        );
        await Follow(() => ShowProcess(immediate, showing.Token), ExtendedInjection.ShowSource, showing.Token);
        if (_showing == showing)
            _showing = null;
    }

    /// <summary>Hides the module. Does nothing if it is already hiding.</summary>
    public async Task Hide(bool immediate = false, CancellationToken ct = default)
    {
        if (_hiding != null || !HasInjection())
            return;
        _showing?.Cancel();
        using var hiding = _hiding = CancellationTokenSource.CreateLinkedTokenSource(
            ct,
            ExtendedInjection.CancellationToken
        );
        await Follow(() => HideProcess(immediate, hiding.Token), ExtendedInjection.HideSource, hiding.Token);
        if (_hiding == hiding)
            _hiding = null;
    }

    /// <param name="immediate">Whether to skip the animation.</param>
    protected virtual Task ShowProcess(bool immediate, CancellationToken ct) => Task.CompletedTask;

    /// <inheritdoc cref="ShowProcess"/>
    protected virtual Task HideProcess(bool immediate, CancellationToken ct) => Task.CompletedTask;

    internal override Task Initialize(IUIModuleInjection injection, CancellationToken ct)
    {
        if (Injected != injection)
            ExtendedInjection?.OnDestroy(); // Otherwise waiters of the previous injection would never resume.
        return base.Initialize(injection, ct);
    }

    internal override void Teardown()
    {
        base.Teardown();
        ExtendedInjection?.OnDestroy();
    }

    bool HasInjection()
    {
        var isLive = ExtendedInjection is { CancellationToken.IsCancellationRequested: false };
        if (!isLive)
            Log.Warning("[UIInjectionView] Injection model is null");
        return isLive;
    }

    async Task Follow(Func<Task> process, Completion end, CancellationToken ct)
    {
        try
        {
            await process();
            ct.ThrowIfCancellationRequested();
            end.TrySet();
        }
        catch (OperationCanceledException)
        {
            end.TryCancel();
        }
        catch (Exception ex)
        {
            JsonFailure.LogRefusal($"[UIInjectionView] {GetType().Name}", ex);
            end.TryFail(ex);
            Teardown();
        }
    }
}

/// <inheritdoc/>
public abstract class UIInjectionView<TInjection> : UIInjectionView
    where TInjection : UIModuleInjectionExtended
{
    protected TInjection Injection => (TInjection)Injected;

    internal override Task Initialize(IUIModuleInjection injection, CancellationToken ct) =>
        base.Initialize(Cast<TInjection>(injection), ct);
}
