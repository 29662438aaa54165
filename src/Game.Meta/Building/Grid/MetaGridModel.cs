using System.Diagnostics.CodeAnalysis;
using Kernel.Animations;

namespace Game.Meta.Building;

/// <summary>The blocks of one stage in building order, and the registry of all models of the building.</summary>
/// <param name="buildingProgress">The number of blocks that already stand.</param>
/// <param name="isReady">Whether the building is unlocked. A locked one shows no shadows.</param>
sealed class MetaGridModel(int id, int buildingProgress, bool isReady) : IGraphModel, IGraphDataContext
{
    readonly Dictionary<int, IGraphModel> _models = [];
    readonly Dictionary<Type, List<IGraphModel>> _libs = [];
    readonly SortedDictionary<int, List<BlockModel>> _layers = [];
    int? _currentLayer;

    public int ID => id;
    public bool IsReady => isReady;
    public int StageBlocksCount => SortedBlocks.Count;

    /// <summary>All blocks: from the bottom layer up, and in a layer by x and then by z.</summary>
    public List<BlockModel> SortedBlocks { get; } = [];

    /// <summary>The blocks that have not been won yet.</summary>
    public Queue<BlockModel> QueueBlocks { get; } = [];

    public MetaBuildingLoaderModel? LoaderModel { get; private set; }

    /// <summary>The cell above which the progress is shown. Nearer ones would put it in front of the building.</summary>
    public Vector3Int LayerCorner { get; private set; }
    public int MaxLayerSize { get; private set; }

    public void AddModel(IGraphModel model)
    {
        _models.Add(model.ID, model);
        _libs.TryAdd(model.GetType(), []);
        _libs[model.GetType()].Add(model);
        if (model is not BlockModel block)
            return;
        _layers.TryAdd(block.Layer, []);
        _layers[block.Layer].Add(block);
    }

    public void AddLoader(MetaBuildingLoaderModel loader)
    {
        LoaderModel = loader;
        AddModel(loader);
    }

    /// <summary>Returns the models of exactly this class, in the order in which they were added.</summary>
    public IEnumerable<IGraphModel> GetModels<T>() => _libs.GetValueOrDefault(typeof(T)) ?? [];

    /// <inheritdoc cref="GetModels"/>
    public IEnumerable<T> GetModelsOfType<T>() => GetModels<T>().Cast<T>();

    public bool TryGetModel<T>(int modelId, [NotNullWhen(true)] out T? model)
        where T : class, IGraphModel
    {
        model = (T?)_models.GetValueOrDefault(modelId);
        return model != null;
    }

    /// <summary>Adds the blocks and enough shadows for any layer. Of two blocks in one cell, the first is kept.</summary>
    public void Fill(GridData grid, Func<int> nextId)
    {
        foreach (var element in grid.Elements.DistinctBy(element => element.Position))
            AddModel(new BlockModel(nextId(), element));
        SortingBlocks();
        for (var i = 0; i < MaxLayerSize; i++)
            AddModel(new ShadowBlockModel(nextId()));
    }

    public void SortingBlocks()
    {
        MaxLayerSize = 0;
        SortedBlocks.Clear();
        foreach (var layer in _layers.Values)
        {
            MaxLayerSize = Math.Max(MaxLayerSize, layer.Count);
            layer.Sort((a, b) => (a.Coord.X, a.Coord.Z).CompareTo((b.Coord.X, b.Coord.Z)));
            SortedBlocks.AddRange(layer);
        }
    }

    public void UpdateBlocksStatesByProgress()
    {
        QueueBlocks.Clear();
        foreach (var (index, block) in SortedBlocks.Index())
        {
            block.InPlace = block.IsActive = index < buildingProgress;
            if (!block.InPlace)
                QueueBlocks.Enqueue(block);
        }
    }

    public void FindActiveLayerCorner() =>
        LayerCorner = SortedBlocks.FindLast(block => block.InPlace) is { } last
            ? _layers[last.Layer].ConvertAll(block => block.Coord).MinBy(cell => cell.X + cell.Z)
            : default;

    public BlockModel GetNextBlock() => QueueBlocks.Dequeue();

    /// <summary>Marks a block as standing. Marking it again has no effect.</summary>
    public void SetModelPlace(BlockModel block) => block.InPlace = true;

    public void SetCurrentLayer(int layer) => _currentLayer = layer;

    /// <summary>Moves up from a full layer to the next one that misses a block.</summary>
    public void TryChangeLayer()
    {
        if (_currentLayer != null && SortedBlocks.Find(block => !block.InPlace) is { } missing)
            _currentLayer = missing.Layer;
    }

    /// <summary>Assigns the shadows to the missing blocks of the current layer.</summary>
    public void UpdateCurrentLayer()
    {
        if (_currentLayer is not { } layer || !_layers.ContainsKey(layer))
            return;
        var shadows = new Queue<ShadowBlockModel>(GetModelsOfType<ShadowBlockModel>());
        foreach (var shadow in shadows)
            shadow.IsActive = false;
        SetLayerTransparency(layer, shadows);
    }

    public void SetLayerTransparency(int layer, Queue<ShadowBlockModel> shadows)
    {
        foreach (var block in _layers.GetValueOrDefault(layer) ?? [])
        {
            if (block.InPlace)
                continue;
            var shadow = shadows.Dequeue();
            shadow.IsActive = true;
            shadow.Setup(block.Form, block.Coord);
        }
    }
}
