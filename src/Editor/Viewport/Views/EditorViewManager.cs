namespace Editor.Viewport;

/// <summary>
/// Shows the edited level with the game's views. The views of a changed object, with its slots and features, are made
/// again before the next frame or the next look-up. Views are pooled: find them by id, and do not keep them.
/// </summary>
sealed class EditorViewManager : IGraphViewFormat, ILateTick, IDisposable
{
    readonly LevelModelEditor _editor;
    readonly EditorLayersManager _layers;
    readonly ViewPool _pool;
    readonly ViewManager _views;
    readonly HashSet<int> _changed = [];

    /// <summary>The towers and picture boxes of which only single slots have changed.</summary>
    readonly HashSet<int> _reshaped = [];

    readonly List<Func<ILevelRecord, bool>> _filters = [];
    bool _hasAllChanged,
        _isVisibilityStale,
        _showsPictures,
        _showsConveyor = true;

    public EditorViewManager(
        DependencyContainer services,
        LevelModelEditor editor,
        EditorLayersManager layers,
        PaintBlockContext context,
        PaintManager paint,
        Loop loop,
        Random random
    )
    {
        _editor = editor;
        _layers = layers;
        Context = context;
        PaintManager = paint;
        _pool = new(loop);
        _views = new(editor.LevelModel, new(new EditorViewConfig()), _pool, loop, random);
        services.Inject(_views);
        _views.Initialize();
        EditorView = _views.Scene.Object.AddChild("Editor").Add(services.Create<LevelEditorView>(this));
        editor.RecordChanged += TryUpdateView;
        paint.OnBrushModeChanged += () => editor.LevelData.Curtains.ForEach(TryUpdateView);
    }

    public LevelEditorView EditorView { get; }
    public PaintBlockContext Context { get; }
    public PaintManager PaintManager { get; }
    public Camera Camera => _views.Camera;

    /// <summary>The element that shows the level.</summary>
    public LevelView Display => _views.Scene.View;

    public int LateTickOrder => 1;

    public string Format(IGraphModel model) => "";

    /// <summary>Has the views of a record's object made again, or all views for <c>null</c>.</summary>
    public void TryUpdateView(ILevelRecord? record)
    {
        _hasAllChanged |= record == null;
        while (record != null && _editor.Records.OwnerOf(record) is { } owner)
        {
            if (owner is TowerData or PictureBoxData)
            {
                _reshaped.Add(owner.ID);
                break;
            }
            record = owner;
        }
        if (record != null)
            _changed.Add(record.ID);
    }

    public void UpdateAllViews() => TryUpdateView(null);

    public void SetVisibleConveyor(bool isVisible)
    {
        _showsConveyor = isVisible;
        UpdateVisibility();
    }

    /// <summary>Hides the objects and tower slots for which a test fails. Call <see cref="UpdateVisibility"/> when its answers change.</summary>
    public void AddVisibilityFilter(Func<ILevelRecord, bool> isVisible) => _filters.Add(isVisible);

    [EventHandler(EditorLevelLayersEvent.UPDATED), EventHandler(EditorLevelLayersEvent.LAYER_UPDATED)]
    public void UpdateVisibility() => _isVisibilityStale = true;

    public T? FindView<T>(int id)
        where T : GraphObjectView
    {
        Flush();
        return _views.TryGetView(id, out var view) ? view as T : null;
    }

    /// <summary>Moves an object's view during a drag. <see cref="TryUpdateView"/> puts it back.</summary>
    public void PreviewPosition(ILevelRecord record, Vector2 position)
    {
        if (FindView<GraphObjectView>(record.ID)?.Object is { } view)
            view.Position = new(position, view.Position.Z);
    }

    /// <summary>Converts a point of the view to the level's plane.</summary>
    public Vector2 ToLevel(Vector2 point) => Display.ToWorld(point).AsVector2();

    /// <summary>Returns the frontmost hit area at a point of the view.</summary>
    public HitArea? AreaAt(Vector2 point)
    {
        Flush();
        return Display.AreaAt(point);
    }

    /// <summary>Returns the record of the frontmost slot or object at a point of the view.</summary>
    public ILevelRecord? RecordAt(Vector2 point) =>
        AreaAt(point)?.Object.FindInParents<GraphObjectView>() is { } view
            ? _editor.Records.Find<ILevelRecord>(view.ModelID)
            : null;

    public void LateTick(float dt) => Flush();

    public void Dispose()
    {
        Display.Object.Destroy();
        _views.DisposeLevel();
        _pool.Dispose();
    }

    void Flush()
    {
        if (_hasAllChanged || _showsPictures != Context.PictureBoxMode)
            CreateLevel();
        else if (_changed.Count > 0)
            CreateChanged();
        if (!_isVisibilityStale)
            return;
        _isVisibilityStale = false;
        foreach (var view in _views.Views)
            if (
                _editor.Records.Find<ILevelRecord>(view.ModelID) is { } record
                && (record is TowerSlotData || _editor.Records.OwnerOf(record) == null)
            )
                view.Object.IsActiveSelf = IsVisible(record);
    }

    bool IsVisible(ILevelRecord record) =>
        (record.GetLayer() is not { } layer || _layers.IsVisible(layer))
        && (_showsConveyor || record is not ConveyorSegmentData)
        && _filters.TrueForAll(filter => filter(record));

    void CreateLevel()
    {
        _hasAllChanged = false;
        _showsPictures = Context.PictureBoxMode;
        _views.ResetLevel();
        _reshaped.Clear();
        _changed.Clear();
        var level = _editor.LevelModel;
        foreach (var model in level.AllObjects.Where(static model => model is not ISlot))
            CreateViews(model);
        foreach (var feature in level.AllFeatures.Where(static feature => feature is not IFeatureSlave))
            CreateViews(feature);
    }

    void CreateChanged()
    {
        var level = _editor.LevelModel;
        int[] changed = [.. _changed],
            reshaped = [.. _reshaped.Except(_changed)];
        _changed.Clear();
        _reshaped.Clear();
        foreach (var id in changed)
            _views.RemoveView(new ViewKey(id));
        foreach (var id in reshaped)
            if (level.TryGetModel(id, out var model) && _views.TryGetView(id, out var view))
                view.Initialize(model);
        foreach (var id in changed)
            if (level.TryGetModel(id, out var model) && !_views.TryGetView(id, out _) && HasOwnerView(model))
                CreateViews(model);
    }

    bool HasOwnerView(IGraphModel model) =>
        model switch
        {
            ISlot slot => _views.TryGetView(slot.GridContainer, out _),
            IFeatureSlave feature => _views.TryGetView(feature.OwnerID, out _),
            _ => true,
        };

    void CreateViews(IGraphModel model)
    {
        if (!HasView(model))
            return;
        _isVisibilityStale = true;
        var view = _views.CreateObjectView(model);
        if (model is IGridContainer grid)
            foreach (var slot in grid.GetAllSlots())
                CreateViews(slot);
        if (model is ObjectWithFeaturesModel owner)
            foreach (var feature in owner.Features)
                CreateViews(feature);
        view?.UpdateView(this);
    }

    /// <summary>The containers of a generator are shown only while it is being edited.</summary>
    bool HasView(IGraphModel model) =>
        model switch
        {
            ConveyorPortalModel => false,
            ContainerModel { IsGenerator: true } => _editor.IsGeneratorMode
                && Context.SelectedGenerator!.Containers.Contains(model.ID),
            _ => true,
        };

    sealed record ViewKey(int ID) : IGraphModel;
}
