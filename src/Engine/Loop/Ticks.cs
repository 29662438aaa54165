namespace Engine;

/// <summary>Calls the ticking services every frame, by ascending order and then by registration.</summary>
sealed class Ticks
{
    readonly TickList<ITick> _early = new(static s => s.TickOrder, static (s, dt) => s.Tick(dt));
    readonly TickList<ILateTick> _late = new(static s => s.LateTickOrder, static (s, dt) => s.LateTick(dt));

    public void Add(DependencyContainer container)
    {
        _early.Add(container);
        _late.Add(container);
    }

    public void Remove(DependencyContainer container)
    {
        _early.Remove(container);
        _late.Remove(container);
    }

    public void Early(float dt) => _early.Run(dt);

    public void Late(float dt) => _late.Run(dt);
}

/// <summary>A copy-on-write list of services, because a tick may start or dispose containers.</summary>
sealed class TickList<T>(Func<T, int> orderOf, Action<T, float> tick)
    where T : class
{
    (DependencyContainer Owner, T Service)[] _services = [];

    public void Add(DependencyContainer container) =>
        _services = [
            .. _services.Concat(container.Own<T>().Select(s => (container, s))).OrderBy(s => orderOf(s.Item2)),
        ];

    public void Remove(DependencyContainer container) => _services = [.. _services.Where(s => s.Owner != container)];

    public void Run(float dt)
    {
        foreach (var (owner, service) in _services)
        {
            if (owner.IsDisposed)
                continue;
            try
            {
                tick(service, dt);
            }
            catch (Exception ex)
            {
                Log.Error($"{service.GetType().Name}: {ex.Message}", ex);
            }
        }
    }
}
