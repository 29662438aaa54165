using System.Numerics;
using Kernel.Conveyor;

namespace Kernel.Level;

/// <summary>
/// Validates a level before it is played. The first error throws an exception with a one-line message that names
/// the record. Each record implements its own checks.
/// </summary>
public sealed class LevelCheck
{
    public const int MaxSlots = 1000;
    public const float MaxConveyorSpeed = 100;

    const int MaxId = 1_000_000_000;
    const float FieldSize = 1000;

    readonly Dictionary<int, ILevelRecord> _records = [];
    readonly HashSet<(Type, object)> _keys = [];
    ILevelRecord? _record;

    LevelCheck(LevelData level, ConveyorSegmentsConfig segments)
    {
        Level = level;
        Segments = segments;
    }

    public LevelData Level { get; }
    public ConveyorSegmentsConfig Segments { get; }

    public static void Run(LevelData level, ConveyorSegmentsConfig segments)
    {
        var check = new LevelCheck(level, segments);
        check.That(level.AmountSlots is >= 0 and <= MaxSlots, "AmountSlots");
        check.That(MathF.Abs(level.ConveyorSpeed) <= MaxConveyorSpeed, "ConveyorSpeed");
        check.That(level.MaxInstanceId < MaxId, "MaxInstanceId");

        ILevelRecord[] records =
        [
            .. level.GetAllObjects(),
            .. level.GetAllFeatures(),
            .. level.GetAllConveyorSlotsFeatures(),
        ];
        foreach (var record in records)
            check.Register(record);

        // Models created at run time continue from the highest id.
        level.MaxInstanceId = check._records.Keys.Append(level.MaxInstanceId).Max();
        foreach (var record in records)
        {
            check._record = record;
            record.Check(check);
        }
    }

    /// <param name="what">The name of the invalid member, or a description of the error.</param>
    public void That(bool condition, string what)
    {
        if (!condition)
            throw Failure(what);
    }

    /// <summary>Returns the record with the given id. Fails if it is missing or has another type.</summary>
    public T Refers<T>(int id)
        where T : class =>
        _records.GetValueOrDefault(id) as T ?? throw Failure($"refers to {id}, which is not of type {typeof(T).Name}");

    public void RefersToEach<T>(IEnumerable<int> ids)
        where T : class
    {
        foreach (var id in ids)
            Refers<T>(id);
    }

    public void HasNoNulls<T>(IEnumerable<T> list)
        where T : class? => That(list.All(static item => item != null), "has a list with a null entry");

    /// <summary>Fails if another record of the same type has claimed the same key.</summary>
    public void IsUnique(object key, string what) => That(_keys.Add((_record!.GetType(), key)), what);

    public void IsOnField(Vector2 place) =>
        That(MathF.Abs(place.X) < FieldSize && MathF.Abs(place.Y) < FieldSize, "lies off the field");

    void Register(ILevelRecord? record)
    {
        That(record != null, "A list has a null entry");
        _record = record;
        That(record!.ID is > 0 and < MaxId, "has an invalid id");
        That(_records.TryAdd(record.ID, record), $"has the id of another {_records[record.ID].GetType().Name}");
    }

    InvalidDataException Failure(string what) =>
        new(_record == null ? $"[LevelData] {what}" : $"[LevelData] {_record.GetType().Name} {_record.ID} {what}");
}
