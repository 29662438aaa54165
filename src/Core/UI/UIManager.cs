namespace Core.UI;

/// <inheritdoc cref="IUIManager"/>
public sealed class UIManager(UITemplates templates) : IUIManager, IGameStateContainer, IInitialize
{
    readonly Dictionary<Type, IUIComponent> _singletons = [];

    /// <summary>The pool of the current scene, or <c>null</c> between scenes.</summary>
    public UIPool? Pool
    {
        get => field is { IsDestroyed: false } ? field : null;
        internal set;
    }

    public void Initialize()
    {
        if (!Constants.Admin)
            return;
        foreach (var model in templates.Missing())
            Log.Error($"[UI Manager] No component is defined for {model}");
    }

    public Element? GetCanvasTransform(UILayer layer) => Pool?.GetCanvas(layer);

    public void Register(IUIComponent component)
    {
        if (component is ISingleInstance && !_singletons.TryAdd(component.GetType(), component))
            Log.Error($"[UI Manager] singleton instance of {component.GetType()} already exists!");
    }

    public void Unregister(IUIComponent component) => _singletons.Remove(component.GetType());

    public T? CreateUI<T>(UILayer layer)
        where T : UIBase => CreateUI<T>(typeof(T).FullName, layer);

    public T? CreateUI<T>(string? template, UILayer layer)
        where T : class
    {
        if (_singletons.TryGetValue(typeof(T), out var single))
            return (T)single;
        if (Pool == null)
            Log.Warning(
                $"[UI Manager] Skip CreateUI<{typeof(T).Name}> for \"{template}\" on {layer}: "
                    + "pool is not initialized or already cleared."
            );
        else if (string.IsNullOrEmpty(template))
            Log.Error($"[UI Manager] Skip CreateUI<{typeof(T).Name}>: template path is null or empty.");
        else
            try
            {
                return Pool.Spawn<T>(UITemplates.Resolve(template, typeof(T)), layer);
            }
            catch (Exception ex)
            {
                Log.Error($"[UI Manager] {ex.Reason()}", ex.Trace());
                Log.Warning($"[UI Manager] result <{typeof(T).Name}>  spawn for {template} returned null.");
            }
        return null;
    }

    public void RemoveUI(UIBase ui)
    {
        if (!ui.IsDestroyed)
            Asset.Pool.Despawn(ui.Object);
    }

    public void Clear() => Pool = null;

    internal IModelComponent? CreateUI(UIModel model) =>
        CreateUI<IModelComponent>(
            model.Template is { } name
                ? UITemplates.Resolve(name, model.GetType())
                : templates.NameFor(model.GetType()),
            model.Layer
        );
}
