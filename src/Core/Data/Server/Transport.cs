using System.Net;

namespace Core.Data;

/// <summary>Delivers one attempt of a <see cref="Request"/> to a built-in service or over the network.</summary>
public sealed class Transport(DependencyContainer project)
{
    readonly Responder _responder = new(project);
    readonly List<Task<Response>> _transfers = [];

    public TransferLimits Limits { get; set; } = new(TimeSpan.FromSeconds(30), Length: 64 * 1024 * 1024);

    /// <summary>The number of attempts that have used the network in this run.</summary>
    public int TransferCount { get; private set; }

    /// <summary>Whether an attempt is waiting for the network.</summary>
    public bool IsTransferring => _transfers.Exists(static transfer => !transfer.IsCompleted);

    /// <summary>Always true while the manifest is built in; otherwise the system's answer.</summary>
    public bool IsNetworkReachable =>
        project.TryGet<ServerConfig>()?.IsBuiltIn(Server.Kestrane) == true
        || project.Get<IPlatform>().IsNetworkReachable;

    internal Task<Response> Send(
        HttpRequestMessage message,
        int timeout,
        bool queue,
        Action<float>? progress,
        CancellationToken ct
    ) =>
        message.RequestUri!.Scheme == Responder.SCHEME
            ? Respond(message, progress, ct)
            : Run(new Transfer(message, timeout, queue, Limits, ct), progress);

    async Task<Response> Respond(HttpRequestMessage message, Action<float>? progress, CancellationToken ct)
    {
        using var body = new StreamReader(message.Content?.ReadAsStream(CancellationToken.None) ?? Stream.Null);
        var call = new Call(message.Method.Method, message.RequestUri!, body.ReadToEnd());
        await project.Get<Loop>().NextFrame(CancellationToken.None);
        if (ct.IsCancellationRequested)
            return new(call.Method, call.Uri, RequestResult.ConnectionError, 0, "The request was canceled.", []);

        var (code, data) = _responder.Answer(call);
        progress?.Invoke(1);
        return code is >= 200 and < 300
            ? new(call.Method, call.Uri, RequestResult.Success, code, "", data)
            : new(call.Method, call.Uri, RequestResult.ProtocolError, code, $"{code} {(HttpStatusCode)code}", data);
    }

    async Task<Response> Run(Transfer transfer, Action<float>? progress)
    {
        var running = Task.Run(transfer.Run);
        TransferCount++;
        _transfers.Add(running);
        // Polling makes the frame in which a response arrives independent of thread scheduling.
        await project.Get<Loop>().NextFrame();
        await project
            .Get<Loop>()
            .Until(() =>
            {
                var isDone = running.IsCompleted;
                progress?.Invoke(transfer.Progress);
                return isDone;
            });
        _transfers.Remove(running);
        return await running;
    }
}
