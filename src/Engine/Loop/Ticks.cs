namespace Engine;

/// <summary>The services that want to be called every frame, lower order first, then in the order in which they came.</summary>
sealed class Ticks
{
    readonly List<(int Order, ITick Service)> _early = [];
    readonly List<(int Order, ILateTick Service)> _late = [];

    public void Add(Container container)
    {
        foreach (var service in container.Own<ITick>()) Insert(_early, service.TickOrder, service);
        foreach (var service in container.Own<ILateTick>()) Insert(_late, service.LateTickOrder, service);
    }

    public void Remove(Container container)
    {
        foreach (var service in container.Own<ITick>()) _early.RemoveAll(t => ReferenceEquals(t.Service, service));
        foreach (var service in container.Own<ILateTick>()) _late.RemoveAll(t => ReferenceEquals(t.Service, service));
    }

    public void Early(float dt)
    {
        for (var i = 0; i < _early.Count; i++)
        {
            var service = _early[i].Service;
            try { service.Tick(dt); }
            catch (Exception e) { Log.Error($"{service.GetType().Name}.Tick: {e.Message}", e); }
        }
    }

    public void Late(float dt)
    {
        for (var i = 0; i < _late.Count; i++)
        {
            var service = _late[i].Service;
            try { service.LateTick(dt); }
            catch (Exception e) { Log.Error($"{service.GetType().Name}.LateTick: {e.Message}", e); }
        }
    }

    static void Insert<T>(List<(int Order, T Service)> into, int order, T service)
    {
        var at = into.Count;
        while (at > 0 && into[at - 1].Order > order) at--;
        into.Insert(at, (order, service));
    }
}
