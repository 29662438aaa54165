using System.Collections;

namespace Editor.Document;

/// <summary>The records of a level, found by id and by owner. Only a <see cref="LevelEdit"/> should change them.</summary>
sealed class LevelRecords
{
    readonly Dictionary<Type, IList> _lists;
    readonly Dictionary<int, ILevelRecord> _byId = [];
    readonly Dictionary<int, List<ILevelRecord>> _byOwner = [];

    /// <exception cref="InvalidDataException">A record is missing, lacks its owner or repeats an id.</exception>
    public LevelRecords(LevelData level)
    {
        Level = level;
        _lists = level.GetAllLists().ToDictionary(static list => list.GetType().GenericTypeArguments[0]);
        ILevelRecord?[] records =
        [
            .. level.GetAllObjects(),
            .. level.GetAllFeatures(),
            .. level.GetAllConveyorSlotsFeatures(),
        ];
        foreach (var record in records)
        {
            if (record == null)
                throw new InvalidDataException("A list has a null entry");
            if (_byId.ContainsKey(record.ID))
                throw new InvalidDataException($"{record.GetType().Name} {record.ID} has the id of another record");
            Index(record);
        }
        foreach (var record in _byId.Values)
            if (OwnerIdOf(record) is { } owner && !CanOwn(Find<ObjectData>(owner), record))
                throw new InvalidDataException($"{record.GetType().Name} {record.ID} lacks its owner {owner}");
        level.MaxInstanceId = _byId.Keys.Append(level.MaxInstanceId).Max();
    }

    public LevelData Level { get; }

    public bool Contains(ILevelRecord record) => _byId.GetValueOrDefault(record.ID) == record;

    public T? Find<T>(int id)
        where T : class => _byId.GetValueOrDefault(id) as T;

    /// <summary>Returns an object's slots and features in no particular order. Its model has the slots in theirs.</summary>
    public IReadOnlyList<ILevelRecord> OwnedBy(int id) => _byOwner.GetValueOrDefault(id) ?? [];

    public T? FeatureOf<T>(int ownerId)
        where T : class => OwnedBy(ownerId).OfType<T>().FirstOrDefault();

    public ObjectData? OwnerOf(ILevelRecord record) => OwnerIdOf(record) is { } id ? Find<ObjectData>(id) : null;

    /// <param name="rank">The place in the record's list, or -1 for the end.</param>
    public void Insert(ILevelRecord record, int rank)
    {
        if (_byId.ContainsKey(record.ID))
            throw new InvalidOperationException($"The id of {record.GetType().Name} {record.ID} is taken");
        if (record is ConveyorReverseData lever)
            Level.Reverser =
                Level.Reverser == null ? lever : throw new InvalidOperationException("The level has a lever");
        else
        {
            // Edits outside the history may have shortened the list.
            var list = _lists[record.GetType()];
            list.Insert(rank < 0 ? list.Count : Math.Min(rank, list.Count), record);
        }
        Index(record);
    }

    /// <returns>The place that the record had in its list.</returns>
    public int Remove(ILevelRecord record)
    {
        Unindex(record);
        if (record is ConveyorReverseData)
        {
            Level.Reverser = null;
            return 0;
        }
        var list = _lists[record.GetType()];
        var rank = list.IndexOf(record);
        list.RemoveAt(rank);
        return rank;
    }

    /// <summary>Runs a change that may give a record another id or owner.</summary>
    public void Change(ILevelRecord record, Action change)
    {
        if (!Contains(record))
        {
            change();
            return;
        }
        Unindex(record);
        try
        {
            change();
        }
        finally
        {
            Index(record);
        }
    }

    void Index(ILevelRecord record)
    {
        _byId.Add(record.ID, record);
        if (OwnerIdOf(record) is not { } owner)
            return;
        _byOwner.TryAdd(owner, []);
        _byOwner[owner].Add(record);
    }

    void Unindex(ILevelRecord record)
    {
        _byId.Remove(record.ID);
        if (OwnerIdOf(record) is { } owner)
            _byOwner[owner].Remove(record);
    }

    static int? OwnerIdOf(ILevelRecord record) =>
        record switch
        {
            // These name a place on the conveyor, not a record.
            ConveyorColorSlotData or ConveyorSlotButtonData => null,
            FeatureOwnerData feature => feature.OwnerID,
            ContainerSlotData slot => slot.OwnerID,
            TowerSlotData slot => slot.OwnerId,
            PictureSlotData slot => slot.OwnerId,
            FigGeneratorSlotData slot => slot.OwnerId,
            _ => null,
        };

    static bool CanOwn(ObjectData? owner, ILevelRecord record) =>
        record switch
        {
            ContainerSlotData or ContainerFeatureData => owner is ContainerData,
            TowerSlotData => owner is TowerData,
            PictureSlotData => owner is PictureBoxData,
            FigGeneratorSlotData => owner is FigureGeneratorData,
            ConveyorPortalData or ConveyorPainterData => owner is ConveyorSegmentData,
            _ => owner is ColorSlotData or TowerSlotData or FigGeneratorSlotData,
        };
}
