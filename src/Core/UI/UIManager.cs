namespace Core.UI;

/// <summary>Creates interface components on the canvases of the current scene and returns them to the pool.</summary>
public sealed class UIManager(UITemplates templates) : IGameStateContainer, IInitialize
{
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

    /// <summary>Creates an inactive component on top of the layer.</summary>
    public T? CreateUI<T>(UILayer layer)
        where T : UIBase => CreateUI<T>(typeof(T).Name, layer);

    /// <inheritdoc cref="CreateUI{T}(UILayer)"/>
    /// <returns>The component, or <c>null</c> after logging why it could not be created.</returns>
    public T? CreateUI<T>(string? template, UILayer layer)
        where T : class
    {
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
                return Pool.Spawn<T>(template, layer);
            }
            catch (Exception ex)
            {
                Log.Error($"[UI Manager] {ex.Message}", ex);
            }
        return null;
    }

    /// <summary>Returns the component to its pool.</summary>
    public void RemoveUI(UIBase ui)
    {
        if (!ui.IsDestroyed)
            Asset.Pool.Despawn(ui.Object);
    }

    public void Clear() => Pool = null;

    internal IModelComponent? CreateUI(UIModel model) =>
        CreateUI<IModelComponent>(model.Template ?? templates.NameFor(model.GetType()), model.Layer);
}
