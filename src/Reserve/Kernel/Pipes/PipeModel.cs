namespace Kernel.Pipes;

/// <inheritdoc cref="IPipeModel"/>
public abstract class PipeModel<TItem, TData> : IPipeModel
    where TItem : IPipeItemSection
{
    readonly List<IPipeSection> _sections = [];
    readonly List<IPipeHollowSection> _hollowSections = [];
    readonly List<IInflater> _inflaters = [];

    protected PipeModel(
        TData data,
        SpawnSpring spawnSpring,
        TampingSpring tampingSpring,
        DampeningSpring? dampeningSpring
    )
    {
        Data = data;
        SpawnSpring = spawnSpring;
        TampingSpring = tampingSpring;
        DampeningSpring = dampeningSpring;
        if (dampeningSpring != null)
            _sections.Add(dampeningSpring.Link(spawnSpring));
        Insert(spawnSpring, _sections.Count);
        Insert(tampingSpring, _sections.Count);
    }

    public event Action<TItem>? ItemAdded;
    public event Action<TItem>? ItemRemoved;
    public event Action<float>? OnTickComplete;
    public event Action? OnRollback;

    public TData Data { get; }
    public PipeState State { get; set; }
    public float TotalTicks { get; private set; }
    public abstract IReadOnlyList<SplineData> SplineDatas { get; }
    public IReadOnlyList<IPipeSection> Sections => _sections;
    public SpawnSpring SpawnSpring { get; }
    public TampingSpring TampingSpring { get; }
    public DampeningSpring? DampeningSpring { get; }
    public bool IsFreeMode => SpawnSpring.IsFreeMode;
    public bool IsSpawnReady => !IsFreeMode && SpawnSpring.IsReady;
    public int SpawnIndex => GetIndex(SpawnSpring) + 1;

    public int GetIndex(IPipeSection section) => _sections.IndexOf(section);

    public IEnumerable<TItem> GetItems() => GetItems<TItem>();

    public IEnumerable<T> GetItems<T>() => _sections.OfType<T>();

    public void SetFreeMode(bool freeMode) => SpawnSpring.SetFreeMode(freeMode);

    public void ResetSpawn(float targetSize) => SpawnSpring.Reset(targetSize);

    public void ShrinkSpawn(float amount) => SpawnSpring.Shrink(amount);

    public void RebindSpawn(float targetSize) => SpawnSpring.Rebind(targetSize);

    public void Add(IPipeSection section) => Insert(section, SpawnIndex);

    public void Append(IPipeSection section) => Insert(section, GetIndex(TampingSpring));

    public void Insert(IPipeSection section, int sectionIndex)
    {
        _sections.Insert(sectionIndex, section);
        if (section is IPipeHollowSection hollow)
            _hollowSections.Add(hollow);
        if (section is IInflater inflater)
            _inflaters.Add(inflater);
        if (section is TItem item)
            ItemAdded?.Invoke(item);
    }

    public void Remove(IPipeSection section, bool addHollow)
    {
        var index = GetIndex(section);
        if (index < 0)
            return;
        if (addHollow)
            Insert(new PipeHollowSection(section.Radius, isActive: true), index);
        _sections.Remove(section);
        if (section is IPipeHollowSection hollow)
            _hollowSections.Remove(hollow);
        if (section is IInflater inflater)
            _inflaters.Remove(inflater);
        if (section is TItem item)
            ItemRemoved?.Invoke(item);
    }

    public void RemoveSections(IEnumerable<IPipeSection> sections, bool addHollow)
    {
        // The sequence may be a query over this pipe.
        foreach (var section in sections.ToArray())
            Remove(section, addHollow);
    }

    /// <summary>Pulls the train back by twice the amount and restarts an overflowed pipe.</summary>
    public void Rollback(float amount)
    {
        if (DampeningSpring == null)
            throw new InvalidOperationException("DampeningSpring is not set!");
        DampeningSpring.Add(amount);
        State = PipeState.Ready;
        OnRollback?.Invoke();
    }

    public void Tick(float deltaTime)
    {
        TotalTicks += deltaTime;
        ContractHollows(deltaTime);
        _inflaters.RemoveAll(static inflater => inflater.IsCompleted);
        if (_hollowSections.RemoveAll(static hollow => hollow.IsShrunk) > 0)
            _sections.RemoveAll(static section => section is IPipeHollowSection { IsShrunk: true });
        for (var i = 0; i < _sections.Count; i++)
            _sections[i].Tick(deltaTime);
    }

    public void LateUpdate(float deltaTime) => OnTickComplete?.Invoke(deltaTime);

    void ContractHollows(float deltaTime)
    {
        var active = 0;
        foreach (var hollow in _hollowSections)
        {
            if (hollow.IsActive)
                active++;
        }
        if (active == 0)
            return;
        var expansion = 0f;
        foreach (var inflater in _inflaters)
            expansion += inflater.ExpansionSize(deltaTime);
        foreach (var hollow in _hollowSections)
        {
            if (hollow.IsActive)
                hollow.Contract(expansion / active);
        }
    }
}
