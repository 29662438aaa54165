using System.Net;

namespace Core.Data;

/// <summary>One attempt over the network, off the main loop.</summary>
static class Transfer
{
    static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),   // hosts move
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>As many downloads as run side by side; the others wait.</summary>
    static readonly SemaphoreSlim Places = new(6);

    public static async Task<Response> Run(Func<HttpRequestMessage> build, int timeout, bool queue, Action<float>? progress, CancellationToken ct)
    {
        using var message = build();
        var state = new State();
        var transfer = Task.Run(() => Run(message, state, timeout, queue, ct));
        if (progress != null)
        {
            var loop = Running<GameClock>.Service.Loop;
            while (!transfer.IsCompleted)
            {
                progress(state.Progress);
                await loop.NextFrame();
            }
            progress(state.Progress);
        }
        return await transfer;
    }

    static async Task<Response> Run(HttpRequestMessage message, State state, int timeout, bool queue, CancellationToken ct)
    {
        Response Failed(RequestResult result, int code, string error) => new(message.Method.Method, message.RequestUri!, result, code, error, []);

        using var end = CancellationTokenSource.CreateLinkedTokenSource(ct);
        var code = 0;
        var isQueued = false;
        try
        {
            if (queue) await Places.WaitAsync(ct);
            isQueued = queue;
            if (timeout > 0) end.CancelAfter(TimeSpan.FromSeconds(timeout));
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, end.Token);
            code = (int)answer.StatusCode;
            var data = await Read(answer.Content, state, end.Token);
            return answer.IsSuccessStatusCode
                ? new(message.Method.Method, message.RequestUri!, RequestResult.Success, code, "", data)
                : Failed(RequestResult.ProtocolError, code, $"HTTP/1.1 {code} {answer.ReasonPhrase}") with { Data = data };
        }
        catch (InvalidDataException why) { return Failed(RequestResult.DataProcessingError, code, why.Message); }
        catch (Exception why)
        {
            return Failed(RequestResult.ConnectionError, code, end.IsCancellationRequested && !ct.IsCancellationRequested ? "Request timeout" : why.Message);
        }
        finally
        {
            if (isQueued) Places.Release();
        }
    }

    static async Task<byte[]> Read(HttpContent content, State state, CancellationToken ct)
    {
        var size = content.Headers.ContentLength ?? 0;
        using var data = new MemoryStream((int)size);
        await using var stream = await content.ReadAsStreamAsync(ct);
        var buffer = new byte[64 * 1024];
        for (int count; (count = await stream.ReadAsync(buffer, ct)) > 0;)
        {
            data.Write(buffer, 0, count);
            if (size > 0) state.Progress = data.Length / (float)size;
        }
        state.Progress = 1;
        return data.ToArray();
    }

    sealed class State
    {
        public volatile float Progress;
    }
}
