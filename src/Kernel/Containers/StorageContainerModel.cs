using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kernel.Level;
using Kernel.Processes;

namespace Kernel.Containers;

/// <summary>The row of spare containers below the field, which a booster opens one by one.</summary>
public sealed class StorageContainerModel(int id, Vector3 position, float spacing) : ObjectModel
{
    readonly List<ContainerModel> _containers = [],
        _storage = [];

    public override int ID => id;
    public override LevelObjectType ObjectType => LevelObjectType.Storages;

    /// <summary>The center of the row.</summary>
    public Vector3 Position => position;

    /// <summary>The distance between the centers of adjacent containers.</summary>
    public float Spacing => spacing;

    /// <summary>The containers in use, in the order they were opened.</summary>
    public IReadOnlyList<ContainerModel> Storage => _storage;

    public bool CanActivateStorage => TryGetStorageContainer(out _) || GetFreeSlots().Any();
    public bool HasActiveStorage => _storage.Count > 0;

    /// <summary>Whether a container was opened since the level began.</summary>
    public bool HasBeenUsed { get; private set; }

    public void AddContainer(ContainerModel container) => _containers.Add(container);

    public IEnumerable<ContainerSlotModel> GetFreeSlots() =>
        _storage.SelectMany(static container => container.GetFreeSlots());

    /// <summary>Finds the next container to open.</summary>
    public bool TryGetStorageContainer([NotNullWhen(true)] out ContainerModel? container)
    {
        container = _containers.Find(static container => !container.IsActive);
        return container != null;
    }

    public void Use(ContainerModel container)
    {
        container.IsActive = true;
        HasBeenUsed = true;
        _storage.Add(container);
    }

    public void Free(ContainerModel container)
    {
        container.IsActive = false;
        _storage.Remove(container);
    }

    /// <summary>Returns the positions of the containers in use, centered in the row.</summary>
    public Vector3[] CalculatePositions()
    {
        var positions = new Vector3[_storage.Count];
        for (var i = 0; i < positions.Length; i++)
            positions[i] = position + new Vector3(spacing * (i - (positions.Length - 1) / 2f), 0, 0);
        return positions;
    }
}
