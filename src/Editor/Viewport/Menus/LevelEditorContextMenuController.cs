namespace Editor.Viewport;

interface IContextMenuController
{
    ContextMenuWindow ContextMenuWindow { get; }

    Vector2 GetContextMenuPosition(Vector3 worldPosition);
}

/// <summary>Opens menus beside points of the level. Each class of menu is created once.</summary>
sealed class LevelEditorContextMenuController(
    DependencyContainer services,
    ToolRoot root,
    [Inject(Id = Camera.Gameplay)] Camera camera
) : IContextMenuController
{
    readonly Dictionary<Type, ContextMenuWindow> _menus = [];

    public ContextMenuWindow ContextMenuWindow { get; } = new(root);

    public Vector2 GetContextMenuPosition(Vector3 worldPosition) => camera.WorldToScreenPoint(worldPosition);

    public void Show<T, TModel>(Vector3 worldPosition, TModel model)
        where T : ContextMenuWindow<TModel>
        where TModel : ContextMenuModel
    {
        model.Position = GetContextMenuPosition(worldPosition);
        if (!_menus.TryGetValue(typeof(T), out var menu))
            _menus[typeof(T)] = menu = services.Create<T>();
        ((T)menu).Show(model);
    }
}
