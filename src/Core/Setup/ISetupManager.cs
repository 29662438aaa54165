namespace Core.Setup;

/// <summary>Prepares services, each as soon as what it depends on is ready.</summary>
public interface ISetupManager
{
    /// <summary>Starts what can start, and ends when all of these are ready.</summary>
    Task Setup(IReadOnlyList<SetupID> ids, IScope? scope = null);

    bool IsReady(SetupID id);
    bool IsReady(IReadOnlyList<SetupID>? ids);

    /// <summary>The share that is ready, from 0 to 1.</summary>
    float Progress(IReadOnlyList<SetupID> ids);

    void Register<T>(T setupable)
        where T : class, ISetupable;

    /// <summary>Those that will not come by themselves any more: something failed on the way to them.</summary>
    IReadOnlyList<SetupID> Lost(IReadOnlyList<SetupID> ids);

    /// <summary>Starts again what failed.</summary>
    void Retry();

    /// <summary>A failed service could go on with its defaults.</summary>
    bool HasDefaults { get; }

    /// <summary>Lets failed services that can do so go on with their defaults.</summary>
    void UseDefaults();
}
