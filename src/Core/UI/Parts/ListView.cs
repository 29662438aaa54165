namespace Core.UI;

/// <summary>
/// Shows one view per model, in order, and reuses the views. The group's original children stay in front of them.
/// </summary>
public class ListView : Element
{
    readonly string _element;
    readonly Element _group;
    readonly int _orphans;
    readonly List<ListViewComponent> _instances = [];

    [Inject]
    readonly DependencyContainer _services = null!;

    [Inject]
    readonly AssetRegistry _assets = null!;
    CancellationTokenSource? _pass;

    /// <param name="element">The template of the views, usually their class name.</param>
    /// <param name="group">The layout group; a column by default.</param>
    public ListView(string element, Element? group = null)
    {
        _element = element;
        Add(_group = group ?? new Column { Align = Align.Stretch });
        _orphans = _group.Object.Children.Count;
    }

    /// <summary>All views, visible ones first.</summary>
    public IReadOnlyList<ListViewComponent> Instances => _instances;

    /// <summary>Returns the visible views in order.</summary>
    public IEnumerable<ListViewComponent> ActiveInstances() => ActiveInstances<ListViewComponent>();

    /// <summary>Returns the visible views of a class or interface in order.</summary>
    public IEnumerable<T> ActiveInstances<T>(Func<T, bool>? predicate = null)
        where T : class =>
        _instances
            .Where(view => view is { IsDestroyed: false, Object.IsActiveSelf: true })
            .OfType<T>()
            .Where(view => predicate?.Invoke(view) ?? true);

    public T? GetFirstActiveInstance<T>(Func<T, bool>? predicate = null)
        where T : class => ActiveInstances(predicate).FirstOrDefault();

    public T? GetLastActiveInstance<T>(Func<T, bool>? predicate = null)
        where T : class => ActiveInstances(predicate).LastOrDefault();

    /// <summary>Shows the models with the default template. Override it to filter them or choose templates.</summary>
    public virtual Task Spawn<TModel>(IReadOnlyList<TModel> models, CancellationToken ct = default)
        where TModel : notnull => Spawn(models, null, ct);

    /// <summary>Completes when all views are initialized, or without error when a newer call replaces it.</summary>
    /// <param name="template">Selects a template per model. Models without one are skipped.</param>
    public async Task Spawn<TModel>(
        IReadOnlyList<TModel> models,
        Func<TModel, string?>? template,
        CancellationToken ct = default
    )
        where TModel : notnull
    {
        using var pass = CancellationTokenSource.CreateLinkedTokenSource(ct, Object.DestroyToken);
        var before = _pass;
        _pass = pass;
        before?.Cancel();
        try
        {
            await Task.WhenAll(Fill(models, template, ct)).WaitAsync(pass.Token);
        }
        catch (OperationCanceledException) when (_pass != pass && !ct.IsCancellationRequested) { }
        finally
        {
            if (_pass == pass)
                _pass = null;
        }
    }

    public void Clear()
    {
        _pass?.Cancel();
        foreach (var view in _instances)
            view.Object.Destroy();
        _instances.Clear();
    }

    protected override void Destroyed() => _pass?.Cancel();

    List<Task> Fill<TModel>(IReadOnlyList<TModel> models, Func<TModel, string?>? template, CancellationToken ct)
        where TModel : notnull
    {
        _instances.RemoveAll(view => view.IsDestroyed);
        var (used, filling) = (0, new List<Task>());
        foreach (var model in models)
        {
            var key = template == null ? _element : template(model);
            if (string.IsNullOrEmpty(key))
                continue;
            var view = Take(key, used);
            view.Object.MoveTo(_group.Object, _orphans + used++);
            view.Object.IsActiveSelf = true;
            filling.Add(view.Initialize(model, ct));
        }
        foreach (var view in _instances[used..])
            view.Release();
        return filling;
    }

    /// <summary>Moves the first unused view of the template to the index, creating one if needed.</summary>
    ListViewComponent Take(string key, int place)
    {
        var at = _instances.FindIndex(place, view => view.AssetKey == key);
        var view = at < 0 ? Make(key) : _instances[at];
        if (at >= 0)
            _instances.RemoveAt(at);
        _instances.Insert(place, view);
        return view;
    }

    ListViewComponent Make(string key)
    {
        var view = _assets.Load<ListViewComponent>(UITemplates.Resolve(key, Object.FindInParents<UIBase>()?.GetType()));
        view.AssetKey = key;
        view.Object.MoveTo(_group.Object);
        _services.InjectTree(view.Object);
        return view;
    }
}
