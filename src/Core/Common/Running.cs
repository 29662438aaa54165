namespace Core.Common;

/// <summary>
/// Where the static fronts (<see cref="Device"/> and its like) find their service: in the game that runs. One game per process at a
/// time, so each test's game brings its own.
/// </summary>
public static class Running<T>
    where T : class
{
    static T? _service;

    public static T Service =>
        _service ?? throw new InvalidOperationException($"No game runs that has a {typeof(T).Name}");
    public static T? TryService => _service;

    /// <summary>Until the container is torn down, or another game takes over.</summary>
    public static void Use(T service, Container until)
    {
        _service = service;
        until.Closed += closed =>
        {
            if (closed == until && _service == service)
                _service = null;
        };
    }
}
