using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Mechanics.Generators;

/// <summary>A queue of containers, and the areas into which they are released.</summary>
public sealed class GeneratorModel(GeneratorData data)
    : ObjectDataModel<GeneratorData>(data),
        IRemovalObserver,
        IRect2D,
        IFieldPart
{
    public const float Size = 1.7f;

    readonly Queue<ContainerModel> _queue = [];

    public override LevelObjectType ObjectType => LevelObjectType.Generator;
    public int Layer => Data.Layer;
    public Vector2 Position => Data.Position;

    /// <summary>The ids of all containers that the generator held at the start.</summary>
    public IReadOnlyList<int> Containers => Data.Containers;
    public IReadOnlyList<GeneratorSpawnAreaModel> SpawnAreas { get; } =
    [.. data.SpawnAreas.Select(static area => new GeneratorSpawnAreaModel(area))];

    /// <summary>The number of containers still queued.</summary>
    public int Count => _queue.Count;
    public bool IsActive => Count > 0;
    public bool AnyFreeSpawnArea => SpawnAreas.Any(static area => area.Free);
    public bool CanDequeueContainer => IsActive && AnyFreeSpawnArea;

    public Bounds? FieldBounds =>
        SpawnAreas.Aggregate(CreateRect2D(local: false).ToFieldBounds(), (bounds, area) =>
            bounds.Encapsulate(area.CreateRect(Position).ToFieldBounds())
        );

    /// <summary>Queues a container. Its features stay blocked, so that no countdown runs out of sight.</summary>
    public void Enqueue(ContainerModel container)
    {
        container.IsGenerator = true;
        _queue.Enqueue(container);
    }

    public ContainerModel Dequeue()
    {
        var container = _queue.Dequeue();
        container.IsGenerator = false;
        return container;
    }

    public void RemoveOverlappedObject(int id)
    {
        foreach (var area in SpawnAreas)
            area.OverlappedIds.Remove(id);
    }

    public Rect2D CreateRect2D(bool local) => new(local ? default : Position, Size, Size);
}
