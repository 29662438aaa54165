namespace Core.Common;

/// <summary>
/// Gives static classes such as <see cref="Device"/> access to a service of the running game. Only one game
/// runs in a process at a time.
/// </summary>
[Obsolete("Inject the service instead of reaching for static state.", DiagnosticId = "LOOP001")]
public static class Running<T>
    where T : class
{
    static T? _service;

    public static T Service =>
        _service ?? throw new InvalidOperationException($"No running game provides a {typeof(T).Name}");
    public static T? TryService => _service;

    /// <summary>Sets the service until the container is disposed or another game replaces it.</summary>
    public static void Use(T service, DependencyContainer until)
    {
        _service = service;
        until.Closed += closed =>
        {
            if (closed == until && _service == service)
                _service = null;
        };
    }
}
