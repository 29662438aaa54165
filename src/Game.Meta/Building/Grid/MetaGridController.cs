using System.Numerics;

namespace Game.Meta.Building;

/// <summary>Builds a stage's grid, sends won blocks to the loader and moves the shadows on as they land.</summary>
sealed class MetaGridController(StageFiles files, EventDispatcher dispatcher)
{
    const float TooltipHeight = 2;

    [Inject]
    readonly MetaBuildingManager _building = null!;

    [Inject]
    readonly MetaViewManager _views = null!;

    [Inject]
    readonly MetaConveyorController _conveyor = null!;

    MetaGridModel _model = null!;

    /// <summary>Raised when a block lands and no other waits in the loader or rides the conveyor.</summary>
    public event Action? OnBuildingCompleted;

    public void Initialize(MetaBuildingBalanceStageConfig config, MetaGridModel model)
    {
        model.Fill(files.Load(config.GridDataJson), _building.GetNextInstanceId);
        _model = model;
        model.UpdateBlocksStatesByProgress();
        model.FindActiveLayerCorner();
        _views.InitializeGrid(model);
        _views.InitializeBlocks(model.SortedBlocks);
        _views.InitializeShadowsBlocks(model.GetModelsOfType<ShadowBlockModel>());
        if (model.QueueBlocks.TryPeek(out var next))
            SetCurrentLayerByModel(next);
    }

    public void CreateUnloadProcess(int count)
    {
        FillUnloader(count);
        _views.CreateUnloadAnimation(_model.LoaderModel!);
    }

    public void FillUnloader(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var block = _model.GetNextBlock();
            block.IsActive = true;
            _model.LoaderModel!.Enqueue(block);
        }
    }

    public void SetCurrentLayerByModel(BlockModel block)
    {
        if (!_model.IsReady)
            return;
        _model.SetCurrentLayer(block.Layer);
        _model.UpdateCurrentLayer();
        UpdateShadowBlocks();
    }

    public void UpdateShadowBlocks()
    {
        foreach (var shadow in _model.GetModelsOfType<ShadowBlockModel>())
            if (_views.TryGetView(shadow, out var view))
                view.UpdateView();
    }

    public void BlockAddedHandler(BlockModel block)
    {
        _model.SetModelPlace(block);
        _model.TryChangeLayer();
        _model.UpdateCurrentLayer();
        _model.FindActiveLayerCorner();
        UpdateShadowBlocks();
        dispatcher.Dispatch(new MetaBuildingEvent(MetaBuildingEvent.BLOCK_ADDED));
        if (IsBuildingAnimationCompleted())
            OnBuildingCompleted?.Invoke();
    }

    public bool IsBuildingAnimationCompleted() => _model.LoaderModel is not { Any: true } && _conveyor.IsEmpty();

    public Vector3 GetTooltipPosition() =>
        _views.Grid!.GetCellCenterWorld(_model.LayerCorner) + Vector3.UnitY * TooltipHeight;

    public void RemoveViews()
    {
        foreach (var block in _model.SortedBlocks)
            _views.RemoveView(block);
        foreach (var shadow in _model.GetModels<ShadowBlockModel>())
            _views.RemoveView(shadow);
        _views.RemoveView(_model);
    }
}
