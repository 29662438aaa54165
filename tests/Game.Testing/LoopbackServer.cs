using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Game.Testing;

/// <summary>
/// Serves <see cref="IService"/>s over HTTP on 127.0.0.1 to test a client against a real connection. Once bound in
/// the game's container, it holds each frame until every pending request has its response, and calls the services on
/// the test's thread. Use one server per game.
/// </summary>
public sealed class LoopbackServer : ITick, IDisposable
{
    static readonly TimeSpan HoldLimit = TimeSpan.FromSeconds(60);

    readonly IReadOnlyList<IService> _services;
    readonly HttpListener _listener;
    readonly BlockingCollection<HttpListenerContext> _pending = [];

    [Inject]
    readonly Transport _transport = null!;

    // The machine's proxy would look for these servers on itself.
    static LoopbackServer() => HttpClient.DefaultProxy = new WebProxy();

    public LoopbackServer(params IReadOnlyList<IService> services)
    {
        _services = services;
        (_listener, Port) = Listen();
        Accept();
    }

    /// <summary>Serves one scripted service.</summary>
    public LoopbackServer(Func<Call, Reply> answer)
        : this(new ScriptedService("service", answer)) { }

    public int Port { get; }

    /// <summary>The base address of the first service.</summary>
    public string Address => AddressOf(_services[0].Name);

    /// <summary>The requests received so far. Their paths are relative to the service's address.</summary>
    public List<Call> Calls { get; } = [];

    /// <summary>The HTTP details of each of <see cref="Calls"/>.</summary>
    public List<WebHeaderCollection> Headers { get; } = [];

    /// <summary>Returns a reply to send without asking the service, or <c>null</c> to ask it.</summary>
    public Func<Call, Reply?>? Fail { get; set; }

    /// <summary>Returns whether the test writes the reply itself, which need not have an end.</summary>
    public Func<Call, Stream, bool>? Stall { get; set; }

    /// <summary>Alters the service's reply.</summary>
    public Func<Call, Reply, Reply>? Garble { get; set; }

    /// <summary>While set, requests stay unanswered and the game keeps running.</summary>
    public bool IsPaused { get; set; }

    public int TickOrder => int.MinValue;

    /// <summary>Returns a port on which nothing listens.</summary>
    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public string AddressOf(string service) => $"http://127.0.0.1:{Port}/{service}";

    /// <summary>Binds the server and points each <see cref="ServerConfig"/> key at the service in its position.</summary>
    public void Install(DependencyContainer project, params IReadOnlyList<string> keys)
    {
        project.Bind(this, typeof(ITick)).AsIs();
        project.Inject(this);
        foreach (var (key, service) in keys.Zip(_services))
            project.Get<ServerConfig>().SetAddress(key, AddressOf(service.Name));
    }

    public void Tick(float dt)
    {
        var watch = System.Diagnostics.Stopwatch.StartNew();
        while (!IsPaused && _transport.IsTransferring)
        {
            if (_pending.TryTake(out var context, millisecondsTimeout: 1))
                Serve(context);
            else if (watch.Elapsed > HoldLimit)
                throw new TimeoutException("A request neither arrived nor failed");
        }
    }

    /// <summary>Stops listening, so that later requests fail with a connection error.</summary>
    public void Dispose() => _listener.Close();

    // Another process can take the port between finding and binding it.
    static (HttpListener, int) Listen()
    {
        for (var attempt = 0; ; attempt++)
        {
            var port = FreePort();
            var listener = new HttpListener { Prefixes = { $"http://127.0.0.1:{port}/", $"http://localhost:{port}/" } };
            try
            {
                listener.Start();
                return (listener, port);
            }
            catch (HttpListenerException) when (attempt < 5) { }
        }
    }

    static bool IsConnectionLost(Exception ex) =>
        ex is HttpListenerException or ObjectDisposedException or IOException or InvalidOperationException;

    void Accept() =>
        _listener.BeginGetContext(
            result =>
            {
                try
                {
                    _pending.Add(_listener.EndGetContext(result));
                    Accept();
                }
                catch (Exception ex) when (IsConnectionLost(ex)) { }
            },
            null
        );

    void Serve(HttpListenerContext context)
    {
        var request = context.Request;
        if (ReadBody(request) is not { } body)
            return;
        var call = new Call(request.HttpMethod, new($"http:/{request.Url!.PathAndQuery}"), body);
        Calls.Add(call);
        Headers.Add([request.Headers]);
        if (Stall?.Invoke(call, context.Response.OutputStream) == true)
            return;
        var reply = Fail?.Invoke(call) ?? Ask(call);
        try
        {
            context.Response.StatusCode = reply.Code;
            context.Response.Close(reply.Body, willBlock: false);
        }
        catch (Exception ex) when (IsConnectionLost(ex)) { }
    }

    /// <summary>Returns <c>null</c> if the game has ended or given up before all was sent.</summary>
    static string? ReadBody(HttpListenerRequest request)
    {
        using var body = new StreamReader(request.InputStream);
        try
        {
            return body.ReadToEnd();
        }
        catch (Exception ex) when (IsConnectionLost(ex))
        {
            return null;
        }
    }

    Reply Ask(Call call)
    {
        try
        {
            var service = _services.FirstOrDefault(other =>
                other.Name.Equals(call.Uri.Host, StringComparison.OrdinalIgnoreCase)
            );
            var reply = service?.Answer(call) ?? Reply.NotFound;
            return Garble?.Invoke(call, reply) ?? reply;
        }
        catch (Exception ex)
        {
            Log.Error($"[LoopbackServer] {call.Uri}: {ex.Message}", ex);
            return Reply.Text(ex.Message, 500);
        }
    }
}

/// <summary>A service whose replies a test supplies.</summary>
public sealed record ScriptedService(string Name, Func<Call, Reply> Script) : IService
{
    public Reply Answer(Call call) => Script(call);
}
