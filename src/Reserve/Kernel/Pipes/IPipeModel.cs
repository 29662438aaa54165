namespace Kernel.Pipes;

public enum PipeState
{
    Initial = 0,

    /// <summary>The only state in which the controller ticks the pipe.</summary>
    Ready = 1,

    /// <summary>The train no longer fits on the track.</summary>
    Overflow = 2,
    Completed = 3,
}

/// <summary>A train of items, springs and gaps that is pushed along a track.</summary>
public interface IPipeModel
{
    PipeState State { get; set; }
    bool IsSpawnReady { get; }

    /// <summary>Whether there are no more items to spawn.</summary>
    bool IsFreeMode { get; }

    /// <summary>The sum of all tick times, in seconds.</summary>
    float TotalTicks { get; }
    IReadOnlyList<SplineData> SplineDatas { get; }

    /// <summary>The sections from head to tail.</summary>
    IReadOnlyList<IPipeSection> Sections { get; }
    SpawnSpring SpawnSpring { get; }
    TampingSpring TampingSpring { get; }
    DampeningSpring? DampeningSpring { get; }

    void SetFreeMode(bool freeMode);
    void ResetSpawn(float targetSize);
    void ShrinkSpawn(float amount);
    void RebindSpawn(float targetSize);
    void Tick(float deltaTime);
    void LateUpdate(float deltaTime);
    void RemoveSections(IEnumerable<IPipeSection> sections, bool addHollow);

    /// <param name="addHollow">Leaves a gap of the section's size, so that nothing else moves at once.</param>
    void Remove(IPipeSection section, bool addHollow);
    void Insert(IPipeSection section, int sectionIndex);

    /// <summary>Inserts a section just behind the spawn spring.</summary>
    void Add(IPipeSection section);

    /// <summary>Inserts a section at the tail, just in front of the tamping spring.</summary>
    void Append(IPipeSection section);
    IEnumerable<T> GetItems<T>();
}
