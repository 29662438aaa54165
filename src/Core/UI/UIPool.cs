namespace Core.UI;

/// <summary>The canvases of a scene and the pool of components on them. Every scene with windows has one.</summary>
public sealed class UIPool : Element
{
    [Inject]
    readonly DependencyContainer _services = null!;

    readonly Dictionary<UILayer, Element> _canvases = new()
    {
        [UILayer.Gameplay] = new() { Sorting = UISortingLayer.Middleground },
        [UILayer.UI] = new() { Sorting = UISortingLayer.UI },
        [UILayer.Overlay] = new() { Sorting = UISortingLayer.UIOverlay },
    };
    readonly Asset.Pool _pool = new();

    public UIPool()
    {
        foreach (var (layer, canvas) in _canvases)
        {
            canvas.Object.Name = layer.ToString();
            Add(canvas);
        }
        _canvases[UILayer.Overlay].Add(new Overlay());
    }

    internal Element? GetCanvas(UILayer layer) => _canvases.GetValueOrDefault(layer);

    internal T Spawn<T>(string template, UILayer layer)
        where T : class
    {
        var canvas = (layer == UILayer.None ? this : GetCanvas(layer))
            ?? throw new InvalidOperationException($"Pool spawn: {layer} Canvas is NULL!");
        var isUsedAgain = _pool.TryGet(template, out var made);
        made ??= _pool.Spawn(template, canvas.Object)
            ?? throw new InvalidOperationException($"Pool spawn: {template} is NULL!");
        if (made.Get<T>() is not { } component)
        {
            Asset.Pool.Despawn(made);
            throw new InvalidDataException(
                made.Get<IUIComponent>() is { } other
                    ? $"UI {other.GetType().Name} except <{typeof(T).FullName}>  not found on path: {template}"
                    : $"UI component missing <{typeof(T).FullName}>  not found on path: {template}"
            );
        }
        made.SetParentAndReset(canvas.Object);
        _services.InjectTree(made);
        if (!isUsedAgain && made.Get<InjectionBinding>() is { } binding)
            InjectionExtensions.Bind(_services, binding);
        return component;
    }

    protected override void Destroyed() => _pool.Destroy();

    [Inject]
    void Join(UIManager manager) => manager.Pool = this;
}
