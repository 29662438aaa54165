namespace Editor.Mechanics;

/// <summary>A window with the settings of some records. It is filled on every show, and closes when they are all gone.</summary>
abstract class FeatureEditorWindow<TRecord> : WidgetWindow
    where TRecord : ILevelRecord
{
    [Inject]
    protected readonly IUndoManager UndoManager = null!;

    [Inject]
    protected readonly LevelModelEditor ModelEditor = null!;

    [Inject]
    readonly EditorViewManager _views = null!;

    readonly string _title;
    List<TRecord> _records = [];

    protected FeatureEditorWindow(ToolRoot root, string title, float width = 260)
        : base(root, width) => _title = title;

    /// <summary>What the palette calls the edited objects, unless the title says it.</summary>
    protected virtual string ObjectName => "";

    /// <summary>The edited records that are still in the level.</summary>
    protected List<TRecord> Records => _records.FindAll(record => ModelEditor.Records.Contains(record));

    public void Show(IEnumerable<TRecord> records)
    {
        Hide();
        _records = [.. records];
        Show();
    }

    /// <summary>Shows the records' values.</summary>
    protected abstract void Fill();

    /// <summary>Called when the level changes while the window is open.</summary>
    protected virtual void Refill() => Fill();

    protected override void BeforeShow()
    {
        SetTitle(_title, Records.Count > 1 ? $"{ObjectName} × {Records.Count}" : ObjectName);
        Fill();
        _views.EditorView.EditedObjects =
        [
            .. Records
                .Select(record => record as ObjectData ?? ModelEditor.Records.OwnerOf(record))
                .OfType<ObjectData>(),
        ];
        ModelEditor.OnLevelChanged += OnLevelChanged;
    }

    protected override void BeforeHide()
    {
        _views.EditorView.EditedObjects = [];
        ModelEditor.OnLevelChanged -= OnLevelChanged;
    }

    void OnLevelChanged()
    {
        if (Records.Count == 0)
            Hide();
        else
            Refill();
    }
}

/// <summary>A form that records one command on "Apply". Closing it, also with Escape, discards what was typed.</summary>
abstract class SettingsWindow<TRecord> : FeatureEditorWindow<TRecord>
    where TRecord : ILevelRecord
{
    IDisposable? _back;

    protected SettingsWindow(ToolRoot root, string title)
        : base(root, title)
    {
        Footer.HasDefault = true;
        Footer.AddButton("Apply", ApplyClicked, ButtonStyle.Primary);

        // A window that is open when a play test starts must not take the game's Escape.
        root.Object.DestroyToken.Register(() => _back?.Dispose());
    }

    /// <summary>Whether the tools, the keys and the camera rest while the window is open.</summary>
    protected virtual bool BlocksInput => true;

    protected abstract void Apply(LevelEdit edit);

    protected NumberField<int> AddNumber(string label, string unit, int min, int max)
    {
        var field = Body.AddNumber(label, 0);
        field.Range = (min, max);
        field.FieldRow().Add(ToolText.Quiet(unit));
        return field;
    }

    protected override void AfterShow()
    {
        if (BlocksInput)
            Root.Context.IncreaseBlockerCount(this);
        _back = Root.Input.OnBack(CloseClicked);
        FocusFirstField();
    }

    protected override void AfterHide()
    {
        Root.Context.DecreaseBlockerCount(this);
        _back?.Dispose();
    }

    void ApplyClicked()
    {
        if (Records.Count > 0)
            UndoManager.AddAction(new Edit(Apply));
        Hide();
    }
}

/// <summary>Gives all records one number, starting from the largest of theirs.</summary>
abstract class NumberSettingWindow<TRecord> : SettingsWindow<TRecord>
    where TRecord : ILevelRecord
{
    readonly NumberField<int> _field;

    protected NumberSettingWindow(ToolRoot root, string title, string label, string unit, int min, int max)
        : base(root, title) => _field = AddNumber(label, unit, min, max);

    protected abstract int Read(TRecord record);

    protected abstract void Write(LevelEdit edit, TRecord record, int value);

    protected override void Fill() => _field.Value = Records.Max(Read);

    protected override void Apply(LevelEdit edit) =>
        Records.ForEach(record => Write(edit, record, _field.ClampedValue));
}
