namespace Core.Setup;

/// <summary>Sets up each service as soon as its dependencies are ready.</summary>
public interface ISetupManager
{
    /// <summary>Starts all services whose dependencies are met and completes when the given ids are ready.</summary>
    Task Setup(IReadOnlyList<SetupID> ids, IScope? scope = null);

    bool IsReady(SetupID id);
    bool IsReady(IReadOnlyList<SetupID>? ids);

    /// <summary>Returns the fraction of the ids that are ready, from 0 to 1.</summary>
    float Progress(IReadOnlyList<SetupID> ids);

    void Register<T>(T setupable)
        where T : class, ISetupable;

    /// <summary>Returns the ids that cannot become ready because their service or a dependency failed.</summary>
    IReadOnlyList<SetupID> GetUnreachable(IReadOnlyList<SetupID> ids);

    /// <summary>Restarts the services that failed.</summary>
    void Retry();

    /// <summary>Whether a failed service can continue with its defaults.</summary>
    bool HasDefaults { get; }

    /// <summary>Continues with the defaults of all failed services that have them.</summary>
    void UseDefaults();
}
