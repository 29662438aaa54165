namespace Editor.Viewport;

/// <summary>What a context menu was opened on.</summary>
/// <param name="Position">The pointer's place on the level when the menu opened.</param>
/// <param name="Target">The slot or object under the pointer, or <c>null</c>.</param>
/// <param name="Objects">The selection; in the object menu, the target or the owner of the target slot.</param>
sealed record MenuContext(
    LevelRecords Records,
    Vector2 Position,
    ILevelRecord? Target,
    IReadOnlyList<ObjectData> Objects,
    bool IsGeneratorMode
)
{
    /// <summary>Returns the menu's object if it is the only one and of this type.</summary>
    public T? Only<T>()
        where T : ObjectData => Objects is [T only] ? only : null;

    /// <summary>Returns the features of a type on the target and on the objects.</summary>
    public List<T> Features<T>() =>
        [
            .. Objects
                .Prepend(Target)
                .Distinct()
                .OfType<ILevelRecord>()
                .SelectMany(owner => Records.OwnedBy(owner.ID))
                .OfType<T>(),
        ];
}

enum MenuKind
{
    /// <summary>Opens on a right press that no tool takes.</summary>
    Object,

    /// <summary>Opens on a right click on the container tool's selection.</summary>
    Selection,
}

/// <summary>One row of a context menu.</summary>
/// <param name="Order">Rows are sorted by it, and a line separates rows of different hundreds.</param>
sealed record MenuRow(MenuKind Menu, int Order, string Label, Action<MenuContext> Run)
{
    public Func<MenuContext, bool> When { get; init; } = static _ => true;
    public ButtonStyle Style { get; init; }

    /// <summary>Whether the object menu also has the row while a generator is being edited.</summary>
    public bool InGeneratorMode { get; init; }

    /// <summary>Creates a control that stands above the row.</summary>
    public Func<Element>? Field { get; init; }

    /// <summary>Creates a row that is offered when the menu's only object is of a type.</summary>
    public static MenuRow For<T>(MenuKind kind, int order, string label, Action<T, MenuContext> run)
        where T : ObjectData =>
        new(kind, order, label, menu => run(menu.Only<T>()!, menu)) { When = static menu => menu.Only<T>() != null };
}

/// <summary>Bind one to add rows to the context menus.</summary>
interface IMenuRows
{
    IEnumerable<MenuRow> Rows { get; }
}

/// <summary>Shows the rows that apply to the object under the pointer or to the selection.</summary>
sealed class ContextMenuController(
    DependencyContainer services,
    ToolRoot root,
    LevelModelEditor editor,
    EditorViewManager views
)
{
    const int SectionSize = 100;

    readonly ContextMenuWindow _menu = new(root);

    List<MenuRow> Rows =>
        field ??= [
            .. services.All<IMenuRows>().SelectMany(static table => table.Rows).OrderBy(static row => row.Order),
        ];

    public void ShowContextMenu(Vector2 uiPosition)
    {
        var target = views.RecordAt(uiPosition);
        var owner = target == null ? null : editor.Records.OwnerOf(target) ?? target as ObjectData;
        Show(MenuKind.Object, uiPosition, target, owner == null ? [] : [owner]);
    }

    public void ShowContextMenu(IReadOnlyList<ObjectData> selection, Vector2 uiPosition)
    {
        if (selection.Count > 0)
            Show(MenuKind.Selection, uiPosition, null, [.. selection]);
    }

    void Show(MenuKind kind, Vector2 uiPosition, ILevelRecord? target, List<ObjectData> objects)
    {
        var context = new MenuContext(
            editor.Records,
            views.ToLevel(uiPosition).Rounded(),
            target,
            objects,
            editor.IsGeneratorMode
        );
        var settings = new ContextMenuSettings(uiPosition);
        int? section = null;
        foreach (var row in Rows.Where(row => row.Menu == kind))
        {
            if (kind == MenuKind.Object && context.IsGeneratorMode && !row.InGeneratorMode || !row.When(context))
                continue;
            if (section != null && section != row.Order / SectionSize)
                settings.AddSeparator();
            section = row.Order / SectionSize;
            if (row.Field != null)
                settings.AddMenuItem(row.Field());
            settings.AddMenuItem(row.Label, () => row.Run(context), row.Style);
        }
        if (section != null)
            _menu.Show(settings);
    }
}
