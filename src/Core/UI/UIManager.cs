namespace Core.UI;

/// <summary>Makes parts of the interface on the canvases of the present scene, and takes them back.</summary>
public sealed class UIManager(UITemplates templates) : IGameStateContainer, IInitialize
{
    /// <summary>Of the scene that stands. There is none while one follows another.</summary>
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
            Log.Error($"[UI Manager] nothing is made to show a {model}");
    }

    public Element? GetCanvasTransform(UILayer layer) => Pool?.GetCanvas(layer);

    /// <summary>Out of sight, above what its layer shows already.</summary>
    public T? CreateUI<T>(UILayer layer)
        where T : UIBase => CreateUI<T>(typeof(T).Name, layer);

    /// <inheritdoc cref="CreateUI{T}(UILayer)"/>
    /// <returns>Nothing when it cannot be made; the log says why.</returns>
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
            catch (Exception why)
            {
                Log.Error($"[UI Manager] {why.Message}", why);
            }
        return null;
    }

    /// <summary>Back to the pool it came from.</summary>
    public void RemoveUI(UIBase ui)
    {
        if (!ui.IsDestroyed)
            Asset.Pool.Despawn(ui.Object);
    }

    public void Clear() => Pool = null;

    internal IModelComponent? CreateUI(UIModel model) =>
        CreateUI<IModelComponent>(model.Template ?? templates.NameFor(model.GetType()), model.Layer);
}
