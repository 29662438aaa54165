/*
 * Answers HTTP requests on a free local port from a delegate that is called with each request's
 * index. The constructor binds the port, starts the listener and calls Serve, which accepts one
 * request, records it, answers it and calls itself again. Dispose closes the listener and so ends
 * that chain.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Core.Tests.Data;

/// <summary>A local HTTP server that returns scripted responses and records the requests.</summary>
sealed class LocalServer : IDisposable
{
    readonly HttpListener _listener = new();
    readonly Func<int, (int Code, string Body)> _answer;

    /// <param name="answer">Returns the response for a zero-based request index.</param>
    public LocalServer(Func<int, (int Code, string Body)> answer)
    {
        _answer = answer;
        Port = FreePort();
        foreach (var host in new[] { "127.0.0.1", "localhost" })
            _listener.Prefixes.Add($"http://{host}:{Port}/");
        _listener.Start();
        Serve();
    }

    public int Port { get; }
    public List<ReceivedRequest> Requests { get; } = [];

    public record ReceivedRequest(string Host, string Method, string Query, string? ContentType, string Body);

    public void Dispose() => _listener.Close();

    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        // Port 0 let the system choose; disposing the probe on return releases the number for the
        // caller to bind.
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    void Serve() =>
        _listener.BeginGetContext(
            result =>
            {
                // Closing the listener also completes the pending accept, and EndGetContext would
                // then throw.
                if (!_listener.IsListening)
                    return;
                var context = _listener.EndGetContext(result);
                using var body = new StreamReader(context.Request.InputStream);
                var request = context.Request;
                Requests.Add(
                    new(request.Url!.Host, request.HttpMethod, request.Url.Query, request.ContentType, body.ReadToEnd())
                );
                // The request has just been added, so the first one gets index 0.
                var (code, text) = _answer(Requests.Count - 1);
                context.Response.StatusCode = code;
                context.Response.Close(Encoding.UTF8.GetBytes(text), willBlock: false);
                Serve();
            },
            null
        );
}
