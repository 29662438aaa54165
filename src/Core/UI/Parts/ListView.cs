namespace Core.UI;

/// <summary>
/// Shows one view for each thing of a list, in its order. Views are kept and filled anew; what belongs to the group from the beginning
/// stays before them.
/// </summary>
public class ListView : Element
{
    readonly string _element;
    readonly Element _group;
    readonly int _orphans;
    readonly List<ListViewComponent> _instances = [];

    [Inject]
    readonly Container _services = null!;

    [Inject]
    readonly AssetRegistry _assets = null!;
    CancellationTokenSource? _pass;

    /// <param name="element">The template of the views, mostly the name of their class.</param>
    /// <param name="group">How they lie; a column without it.</param>
    public ListView(string element, Element? group = null)
    {
        _element = element;
        Add(_group = group ?? new Column { Align = Align.Stretch });
        _orphans = _group.Object.Children.Count;
    }

    /// <summary>Those that are seen, in order.</summary>
    public IEnumerable<T> ActiveInstances<T>()
        where T : class =>
        _instances.Where(view => view is { IsDestroyed: false, Object.IsActiveSelf: true }).OfType<T>();

    /// <summary>Ends when all views are filled. A newer call takes over from one that is not yet done, which then ends quietly.</summary>
    /// <param name="template">For lists with views of several kinds; a thing without one is not shown.</param>
    public async Task Spawn<TModel>(
        IReadOnlyList<TModel> models,
        Func<TModel, string?>? template = null,
        CancellationToken ct = default
    )
        where TModel : notnull
    {
        using var pass = CancellationTokenSource.CreateLinkedTokenSource(ct, Object.Gone);
        (var before, _pass) = (_pass, pass);
        before?.Cancel();
        try
        {
            await Task.WhenAll(Fill(models, template, pass.Token)).WaitAsync(pass.Token);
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
            view.Object.IsActiveSelf = false;
        return filling;
    }

    /// <summary>The first one of that kind which has no place yet, or a new one; put in its place.</summary>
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
        var view = _assets.Load<ListViewComponent>(key);
        view.AssetKey = key;
        view.Object.MoveTo(_group.Object);
        _services.InjectTree(view.Object);
        return view;
    }
}
