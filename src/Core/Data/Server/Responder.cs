namespace Core.Data;

/// <summary>Routes <c>builtin://</c> requests to the bound <see cref="IService"/> that the host names.</summary>
public sealed class Responder(DependencyContainer project)
{
    public const string SCHEME = "builtin";

    List<IService>? _services;

    /// <summary>Returns the service's reply: 404 for an unknown host, 500 if the service throws.</summary>
    public Reply Answer(Call call)
    {
        _services ??= project.All<IService>();
        var service = _services.Find(other => other.Name.Equals(call.Uri.Host, StringComparison.OrdinalIgnoreCase));
        try
        {
            return service?.Answer(call) ?? Reply.NotFound;
        }
        catch (Exception ex)
        {
            Log.Error($"[Responder] {call.Method} {call.Uri}: {ex.Message}", ex);
            return Reply.Text(ex.Message, 500);
        }
    }
}
