namespace Core.UI;

/// <summary>Puts modules into the slots of one host, and removes them all when the host closes.</summary>
public class UIModuleInjector : Component
{
    readonly Asset.Pool _pool = new();
    readonly List<(IUIModuleInjection Injection, CancellationTokenSource Cancellation)> _pending = [];

    private protected virtual string LogTag => nameof(UIModuleInjection);

    /// <summary>Creates the module, or reinitializes in place the one with the same instance id.</summary>
    /// <returns>
    /// <c>null</c> if the slot does not exist, an equal request is pending, or the request was rejected or failed.
    /// </returns>
    public async Task<UIModule?> Inject(IUIModuleInjection? injection, CancellationToken ct = default)
    {
        if (
            injection == null
            || _pending.Exists(p => p.Injection.Equals(injection))
            || Root(injection.RootID) is not { } root
        )
            return null;
        CancelPending(injection);
        using var cancellation = CancellationTokenSource.CreateLinkedTokenSource(ct, Object.DestroyToken);
        _pending.Add((injection, cancellation));
        var module = root.Find(injection.InstanceID);
        try
        {
            var isNew = module == null;
            module ??= Spawn(injection, root);
            Prepare(module);
            await module.Initialize(injection, cancellation.Token);
            cancellation.Token.ThrowIfCancellationRequested();
            Place(module, root, isNew);
            return module;
        }
        catch (Exception ex)
        {
            var what =
                module == null ? $"Pool spawn error for {injection.Key} {injection.GetType().Name}" : injection.Key;
            if (ex is not OperationCanceledException)
                JsonFailure.LogRefusal($"[{LogTag}] {what}", ex);
            if (module != null)
                Remove(module, root);
            return null;
        }
        finally
        {
            _pending.Remove((injection, cancellation));
        }
    }

    /// <summary>Cancels a pending request or removes its module.</summary>
    public void Reject(IUIModuleInjection? injection)
    {
        if (injection == null || CancelPending(injection))
            return;
        if (Root(injection.RootID) is { } root && root.Find(injection.InstanceID) is { } module)
            Remove(module, root);
    }

    public void RejectAll()
    {
        CancelAllPending();
        foreach (var root in Roots())
        foreach (var module in root.Injections.ToArray())
            Remove(module, root);
        OnRejectAll();
    }

    /// <summary>Destroys the pooled modules and cancels pending requests.</summary>
    public void Clear()
    {
        CancelAllPending();
        _pool.Clear();
    }

    public IEnumerable<T> Get<T>() => Roots().SelectMany(root => root.Injections).OfType<T>();

    /// <summary>Called after <see cref="RejectAll"/> has emptied the slots.</summary>
    protected virtual void OnRejectAll() { }

    protected override void Disabled() => RejectAll();

    protected override void Destroyed() => _pool.Destroy();

    private protected virtual bool Serves(UIModuleRoot root) => root is not UIModuleSlideRoot;

    private protected virtual bool Accepts(UIModule module) => true;

    /// <summary>Called before a module is initialized.</summary>
    private protected virtual void Prepare(UIModule module) { }

    /// <summary>Called after a module was initialized.</summary>
    private protected virtual void Place(UIModule module, UIModuleRoot root, bool isNew)
    {
        if (isNew)
            root.Insert(module);
        module.Object.IsActiveSelf = true;
    }

    UIModule Spawn(IUIModuleInjection injection, UIModuleRoot root)
    {
        var key = UITemplates.Resolve(injection.Key, injection.GetType());
        if (!_pool.TryGet(key, out var instance))
            instance = _pool.Spawn(key, root.Object);
        if (instance?.Get<UIModule>() is not { } module || !Accepts(module))
        {
            if (instance != null)
                Asset.Pool.Despawn(instance);
            throw new InvalidDataException("The template is not a module for this slot");
        }
        instance.SetParentAndReset(root.Object);
        InjectionContext.InjectSceneObject(instance);
        return module;
    }

    static void Remove(UIModule module, UIModuleRoot root)
    {
        root.Remove(module);
        module.Teardown();
        if (!module.IsDestroyed)
            Asset.Pool.Despawn(module.Object);
    }

    void CancelAllPending()
    {
        foreach (var (_, cancellation) in _pending.ToArray())
            cancellation.Cancel();
    }

    bool CancelPending(IUIModuleInjection injection)
    {
        var pending = _pending.Find(p =>
            p.Injection.RootID == injection.RootID && p.Injection.InstanceID == injection.InstanceID
        );
        pending.Cancellation?.Cancel();
        return pending.Cancellation != null;
    }

    UIModuleRoot? Root(string id) => Roots().Find(root => root.ID == id);

    private protected List<UIModuleRoot> Roots()
    {
        var roots = new List<UIModuleRoot>();
        Collect(Object);
        return roots;

        // Slots inside modules and list views belong to those.
        void Collect(SceneObject o)
        {
            if (o.Get<UIModuleRoot>() is { } root && Serves(root))
                roots.Add(root);
            foreach (var child in o.Children)
                if (child.Get<Element>() is not (UIModule or ListViewComponent))
                    Collect(child);
        }
    }
}
