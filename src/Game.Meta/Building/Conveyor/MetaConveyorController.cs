using System.Numerics;
using Kernel.Animations;

namespace Game.Meta.Building;

/// <summary>Builds the loop around the building, moves its slots and arrows, and loads and unloads blocks.</summary>
sealed class MetaConveyorController(MetaConveyorConfig config, Random random, Loop loop) : ITick
{
    /// <summary>How far into the load segment a slot must be to take a block.</summary>
    const float ACTION_PROGRESS = 0.1f;

    /// <summary>The squared distance below which a rider keeps its heading.</summary>
    const float ANGLE_UPDATE_THRESHOLD = 0.0001f;

    const int MaxSections = 999;

    /// <summary>The number of waiting blocks above which the conveyor runs faster, so that many wins do not take long.</summary>
    const float CalmBlocks = 12;

    const float MaxHurry = 10,
        HurryPerSecond = 6;

    /// <summary>The distance in sections that a slot may move between two looks at the load segment.</summary>
    const float MaxStep = 0.5f;

    [Inject]
    readonly MetaBuildingManager _building = null!;

    [Inject]
    readonly MetaViewManager _views = null!;

    readonly List<MetaConveyorSegmentModel> _segments = [];
    readonly List<MetaConveyorSlotModel> _slots = [];
    readonly List<MetaConveyorArrowModel> _arrows = [];
    MetaBuildingLoaderModel _loader = null!;
    float _hurry = 1;
    bool _isInitialized,
        _isStopped;

    public IReadOnlyList<MetaConveyorSlotModel> Slots => _slots;

    MetaConveyorSegmentModel LoadSegment => _segments[config.LoadSegmentIndex];

    public void Initialize(MetaGridModel grid)
    {
        CreateConveyor();
        var length = MeasureLoop();
        CreateRiders(length);
        _loader = new(_building.GetNextInstanceId());
        foreach (var model in _segments.Concat<IGraphModel>(_slots).Concat(_arrows))
            grid.AddModel(model);
        grid.AddLoader(_loader);

        _views.InitializeConveyor(_segments);
        _views.InitializeSlots(_slots);
        _views.InitializeArrows(_arrows);
        _views.InitializeLoader(_loader, LoadSegment.Position);
        foreach (var segment in _segments)
            segment.Sections[0].CalculatePath(_views.FindView<MetaConveyorSegmentView>(segment)!.CreatePath());
        _isInitialized = true;
        // Riders start behind one another at the load segment. Whole laps spread them along the loop.
        Move(2 * length);
    }

    public void Tick(float dt)
    {
        if (!_isInitialized || _isStopped)
            return;
        var wanted =
            !_loader.Any && IsEmpty() ? 1 : Math.Min(MaxHurry, Math.Max(_hurry, _loader.Queue.Count / CalmBlocks));
        _hurry += Math.Clamp(wanted - _hurry, -HurryPerSecond * dt, HurryPerSecond * dt);
        for (var left = config.ConveyorSpeed * _hurry * dt; left > 0; left -= MaxStep)
            Move(Math.Min(left, MaxStep));
    }

    public void SetStop(bool state) => _isStopped = state;

    public bool IsEmpty() => _slots.TrueForAll(static slot => slot.IsEmpty);

    /// <summary>Sends the slot's block, if it has one, to its cell.</summary>
    public void UnloadBlock(MetaConveyorSlotModel slot, GraphAnimationBuilder? builder = null)
    {
        if (slot.Block is not { } block)
            return;
        slot.Block = null;
        _views.CreateUnloadToGridAnimation(block, builder);
    }

    /// <summary>Sends all blocks in the loader and on the slots to their cells at once.</summary>
    public async Task UnloadAllBlocks(MetaGridModel grid)
    {
        _views.Animations.AnimationsGraph.ClearGraph();
        var blocks = _loader.Queue.Concat(_slots.Select(slot => slot.Block).OfType<BlockModel>()).ToList();
        _loader.Clear();
        _slots.ForEach(slot => slot.Block = null);
        blocks.ForEach(grid.SetModelPlace);
        await loop.NextFrame(_views.LevelBehaviour.Object.DestroyToken);
        using var builder = _views.Animations.GetBuilder();
        foreach (var block in blocks)
            _views.CreateUnloadToGridAnimation(block, builder);
    }

    void CreateConveyor()
    {
        var cursor = Vector3.Zero;
        foreach (var (role, data) in config.ConveyorSegments.Index())
        {
            var count =
                role % 2 == 0 ? 1
                : role % 4 == 1 ? config.ConveyorSize.X
                : config.ConveyorSize.Y;
            for (var i = 0; i < count; i++)
            {
                cursor += data.GetOffsetVector() * config.SegmentSize;
                _segments.Add(new(_building.GetNextInstanceId(), data, cursor));
            }
        }
        var center = _segments.Aggregate(Vector3.Zero, (sum, segment) => sum + segment.Position) / _segments.Count;
        foreach (var (i, segment) in _segments.Index())
        {
            segment.Position -= center;
            segment.Sections.Add(new(segment, _segments[i == 0 ? ^1 : i - 1], _segments[(i + 1) % _segments.Count]));
        }
    }

    /// <summary>Counts the sections from the load segment until it comes again.</summary>
    int MeasureLoop()
    {
        var section = LoadSegment.Sections[0];
        for (var length = 1; length <= MaxSections; length++)
        {
            section = section.GetNextSection();
            if (section.Current == LoadSegment)
                return length;
        }
        Log.Error("Conveyor is not looped!");
        return MaxSections;
    }

    void CreateRiders(float length)
    {
        var start = LoadSegment.Sections[0];
        for (var i = 0; i < config.AmountSlots; i++)
        {
            var unload = random.Next(_segments.Count / 2 + 1);
            if (unload == config.LoadSegmentIndex)
                unload = config.UnloadSegmentIndex;
            var progress = -i * length / config.AmountSlots;
            _slots.Add(new(_building.GetNextInstanceId(), start, _segments[unload].ID) { Progress = progress });
        }
        for (var i = 0; i < config.AmountArrows; i++)
        {
            var progress = config.ArrowProgressOffset - i * length / config.AmountArrows;
            _arrows.Add(new(_building.GetNextInstanceId(), start) { Progress = progress });
        }
    }

    void Move(float delta)
    {
        foreach (var slot in _slots)
        {
            Move(slot, delta);
            TryLoadBlock(slot);
            if (slot.OwnerID == slot.RandomUnloadSegment)
                UnloadBlock(slot);
        }
        foreach (var arrow in _arrows)
            Move(arrow, delta);
    }

    void Move(MetaConveyorRider rider, float delta)
    {
        rider.Advance(delta);
        if (!_views.TryGetView(rider, out var view))
            return;
        view.Object.Position = rider.Position;
        var step = rider.Position - rider.PrevPosition;
        if (step.LengthSquared() > ANGLE_UPDATE_THRESHOLD)
            view.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(step.X, step.Z));
    }

    void TryLoadBlock(MetaConveyorSlotModel slot)
    {
        if (slot.OwnerID != LoadSegment.ID || !slot.IsEmpty || slot.Progress < ACTION_PROGRESS)
            return;
        // A block is locked until it has fallen into the loader.
        if (_loader.Peek() is not { InPlace: false } block || _views.Animations.AnimationsGraph.IsLocked(block))
            return;
        slot.Block = _loader.Dequeue();
        _views.CreateLoadToConveyorAnimation(_loader, block, slot);
    }
}
