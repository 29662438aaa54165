using System.Diagnostics;
using System.Reflection;

namespace Core.Setup;

/// <inheritdoc cref="ISetupManager"/>
public sealed class SetupManager(EventDispatcher dispatcher, Loop loop) : ISetupManager
{
    readonly List<SetupData> _setupables = [];
    readonly Stopwatch _sinceStart = new();
    bool _initialized;
    IScope? _scope;

    public async Task Setup(IReadOnlyList<SetupID> ids, IScope? scope = null)
    {
        _initialized = true;
        _scope = scope;
        _sinceStart.Restart();
        Scan();
        foreach (var data in _setupables)
            if (data.Status == SetupStatus.Waiting)
                Log.Info(
                    $"[Loading] {data.Name} waits for {string.Join(", ", data.Dependencies.Where(id => !IsReady(id)))}"
                );
        await loop.Until(() => IsReady(ids));
        _scope = null;
    }

    public bool IsReady(SetupID id) =>
        _setupables.Exists(data => data.Status == SetupStatus.Success && data.Grant.Contains(id));

    public bool IsReady(IReadOnlyList<SetupID>? ids) => ids == null || ids.All(IsReady);

    public float Progress(IReadOnlyList<SetupID> ids) => ids.Count == 0 ? 1 : ids.Count(IsReady) / (float)ids.Count;

    public void Register<T>(T setupable)
        where T : class, ISetupable
    {
        var mark = typeof(T).GetCustomAttribute<SetupAttribute>()
            ?? throw new InvalidOperationException($"{typeof(T).Name} has no [Setup] attribute");
        var data = new SetupData(setupable, mark.Grant, mark.Dependency);
        _setupables.Add(data);
        if (_initialized && IsReady(data.Dependencies))
            Start(data).Forget();
    }

    public IReadOnlyList<SetupID> GetUnreachable(IReadOnlyList<SetupID> ids)
    {
        var reachable = new Dictionary<SetupID, bool>();
        return [.. ids.Where(id => !IsReachable(id))];

        bool IsReachable(SetupID id)
        {
            if (reachable.TryGetValue(id, out var known))
                return known;
            reachable[id] = false; // A dependency cycle never completes.
            return reachable[id] =
                IsReady(id)
                || _setupables.Exists(data =>
                    data.Grant.Contains(id)
                    && data.Status switch
                    {
                        SetupStatus.Loading => true,
                        SetupStatus.Waiting => data.Dependencies.All(IsReachable),
                        _ => false,
                    }
                );
        }
    }

    public void Retry()
    {
        foreach (var data in _setupables)
            if (data.Status == SetupStatus.Failure)
                data.Status = SetupStatus.Waiting;
        Scan();
    }

    public bool HasDefaults =>
        _setupables.Exists(data => data is { Status: SetupStatus.Failure, Service: ISetupDefaults });

    public void UseDefaults()
    {
        foreach (var data in _setupables.ToArray())
        {
            if (data is not { Status: SetupStatus.Failure, Service: ISetupDefaults service })
                continue;
            service.UseDefaults();
            Log.Warning($"[Loading] {data.Name} continues with its defaults");
            End(data, true);
        }
    }

    void Scan()
    {
        foreach (var data in _setupables.ToArray())
            if (data.Status == SetupStatus.Waiting && IsReady(data.Dependencies))
                Start(data).Forget();
    }

    async Task Start(SetupData data)
    {
        data.Status = SetupStatus.Loading;
        var after = data.Dependencies.Length == 0 ? "" : $" after {string.Join(", ", data.Dependencies)}";
        Log.Info($"[Loading] {data.Name} starts at {_sinceStart.ElapsedMilliseconds}ms{after}");

        using var span = data.Grant.Intersect(RequiredSetup.ID_LIST).Any() ? _scope?.StartChild(data.Name) : null;
        var time = Stopwatch.StartNew();
        var isReady = false;
        try
        {
            isReady = await data.Service.Setup();
            Log.Info(
                $"[Loading] {data.Name}: {(isReady ? "success!" : "failure!")} ({time.Elapsed.TotalMilliseconds:0.#}ms)"
            );
        }
        catch (Exception ex)
        {
            Log.Error($"[Loading] {data.Name}: {ex.Message}", ex);
        }
        End(data, isReady);
    }

    void End(SetupData data, bool isReady)
    {
        data.Status = isReady ? SetupStatus.Success : SetupStatus.Failure;
        dispatcher.Dispatch(new SetupEvent(isReady ? SetupEvent.SUCCESS : SetupEvent.FAILURE, data.Grant));
        if (isReady)
            Scan();
    }

    sealed class SetupData(ISetupable service, SetupID[] grant, SetupID[] dependencies)
    {
        public ISetupable Service => service;
        public string Name => service.GetType().Name;
        public SetupID[] Grant => grant;
        public SetupID[] Dependencies => dependencies;
        public SetupStatus Status { get; set; }
    }
}
