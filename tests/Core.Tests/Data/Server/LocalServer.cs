using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Core.Tests.Data;

/// <summary>A small server of the test's own. It answers as it is told and remembers what it was asked.</summary>
sealed class LocalServer : IDisposable
{
    readonly HttpListener _listener = new();
    readonly Func<int, (int Code, string Body)> _answer;

    /// <param name="answer">By the number of the request, from 0.</param>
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
    public List<Asked> Requests { get; } = [];

    public record Asked(string Host, string Method, string Query, string? ContentType, string Body);

    public void Dispose() => _listener.Close();

    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    void Serve() =>
        _listener.BeginGetContext(
            result =>
            {
                if (!_listener.IsListening)
                    return;
                var context = _listener.EndGetContext(result);
                using var body = new StreamReader(context.Request.InputStream);
                var request = context.Request;
                Requests.Add(
                    new(request.Url!.Host, request.HttpMethod, request.Url.Query, request.ContentType, body.ReadToEnd())
                );
                var (code, text) = _answer(Requests.Count - 1);
                context.Response.StatusCode = code;
                context.Response.Close(Encoding.UTF8.GetBytes(text), willBlock: false);
                Serve();
            },
            null
        );
}
