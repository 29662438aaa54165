namespace Game.Events.Digger;

/// <param name="ObjId">The key of the object that covers the cell.</param>
readonly record struct DiggerCellModel(string? ObjId, bool IsUnlocked)
{
    public bool IsFree => string.IsNullOrEmpty(ObjId);
}

/// <summary>The grid of the stage in play. What lies where, and what is open, is kept in the record.</summary>
sealed class DiggerFieldModel(DiggerBalance balance, DiggerRecord record, Random random)
{
    readonly Dictionary<Position2Int, string> _keys = [];

    /// <summary>The stage that the field was laid out from, which is the first main stage after a failure.</summary>
    public DiggerStageConfig Source { get; private set; } = new();
    public Position2Int Size => Source.FieldSize;

    public DiggerCellModel this[Position2Int position] =>
        new(_keys.GetValueOrDefault(position), record.UnlockedCells.Contains(position));

    public void GenerateField(DiggerStageConfig stage)
    {
        var own = LayOut(stage);
        var layout = own ?? LayOut(balance.MainStages[0]) ?? DiggerLayout.OfLastResort(balance)!;
        record.SetFieldData(layout.Objects);
        record.GenerationFailed = own == null;
        Load(stage);
    }

    /// <summary>Rebuilds the grid from the record.</summary>
    /// <returns><c>false</c> if the saved field does not fit the stage or can no longer be finished.</returns>
    public bool Load(DiggerStageConfig stage)
    {
        Source = record.GenerationFailed ? balance.MainStages[0] : stage;
        _keys.Clear();
        return record.FieldObjects.Values.All(TryCover)
            && record.UnlockedCells.All(Size.Contains)
            && record.Gems.Any(gem => !gem.IsUnlocked)
            && Sorted(record.Gems.Select(gem => gem.Size))
                .SequenceEqual(Sorted(Source.FieldGems.Select(gem => gem.Size)));

        static IEnumerable<Position2Int> Sorted(IEnumerable<Position2Int> sizes) =>
            sizes.OrderBy(size => (size.X, size.Y));
    }

    public void UnlockCell(Position2Int position) => record.UnlockCell(position);

    /// <summary>Returns whether every cell of an object is open.</summary>
    public bool TryUnlockObject(string? key) =>
        !string.IsNullOrEmpty(key) && record.GetObjectData(key).Cells().All(record.UnlockedCells.Contains);

    bool TryCover(DiggerFieldObjectData data) =>
        balance.FindKind(data) != null
        && data.Cells().All(cell => Size.Contains(cell) && _keys.TryAdd(cell, data.Key))
        && data.IsUnlocked == TryUnlockObject(data.Key);

    DiggerLayout? LayOut(DiggerStageConfig stage)
    {
        var layout = DiggerLayout.Of(balance, stage, random);
        if (layout == null)
            Log.Error("[Digger] generation failed");
        else
            Log.Warning($"[Digger] generation attempts {layout.Attempts}");
        return layout;
    }
}

/// <summary>The socket of one gem on the tablet.</summary>
sealed record DiggerFrameModel(string Key, string? ObjId, Position2Int Size, Position2Int Position, bool IsUnlocked);

/// <summary>The tablet as it is at one moment: a frame for each gem of the field, and the stage's carvings.</summary>
sealed class DiggerFramesModel
{
    /// <param name="stage">The stage that the record's field was laid out from.</param>
    public DiggerFramesModel(DiggerStageConfig stage, DiggerRecord record)
    {
        var places = stage.FieldGems.ToList();
        foreach (var gem in record.Gems)
        {
            var place = places.First(entry => entry.Size == gem.Size);
            places.Remove(place);
            Frames.Add(new(gem.Key, gem.ObjectId, gem.Size, place.FramePosition, gem.IsUnlocked));
        }
        Decors = stage.Decors ?? [];
        var corners = Frames
            .Select(frame => frame.Position + frame.Size)
            .Concat(Decors.Select(decor => decor.FramePosition + decor.Size))
            .ToList();
        Size = new(corners.Max(corner => corner.X), corners.Max(corner => corner.Y));
    }

    public List<DiggerFrameModel> Frames { get; } = [];
    public IReadOnlyList<DiggerFieldDecorConfig> Decors { get; }

    /// <summary>The extent of frames and carvings, in cells.</summary>
    public Position2Int Size { get; }
}
