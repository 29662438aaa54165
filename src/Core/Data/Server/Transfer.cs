using System.Net;

namespace Core.Data;

/// <summary>When an attempt is given up.</summary>
/// <param name="PieceTime">
/// The longest time for the next <see cref="PieceLength"/> bytes in either direction, or for the rest if that is less.
/// </param>
/// <param name="Length">The most bytes of a reply, after decompression.</param>
public sealed record TransferLimits(TimeSpan PieceTime, int Length)
{
    public const int PieceLength = 16 * 1024;

    /// <summary>Measures <see cref="PieceTime"/>.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;
}

/// <summary>Performs one HTTP attempt off the main thread. Failures are returned as responses.</summary>
sealed class Transfer(
    HttpRequestMessage message,
    int timeout,
    bool isQueued,
    TransferLimits limits,
    CancellationToken ct
)
{
    static readonly HttpClient Client = new(
        new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.All,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5), // Picks up DNS changes.
        }
    )
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>Limits the number of concurrent downloads.</summary>
    static readonly SemaphoreSlim DownloadSlots = new(6);

    volatile float _progress;
    int _code;

    /// <summary>The download progress, from 0 to 1.</summary>
    public float Progress => _progress;

    public async Task<Response> Run()
    {
        using var piece = new CancellationTokenSource(Timeout.InfiniteTimeSpan, limits.Clock);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(ct, piece.Token);
        var hasSlot = false;
        try
        {
            if (isQueued)
                await DownloadSlots.WaitAsync(ct);
            hasSlot = isQueued;
            if (timeout > 0)
                end.CancelAfter(TimeSpan.FromSeconds(timeout));
            BeginPiece();
            if (message.Content is RequestBody body)
                body.Sent = BeginPiece;
            using var response = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, end.Token);
            _code = (int)response.StatusCode;
            var data = await Read(response.Content, BeginPiece, end.Token);
            return response.IsSuccessStatusCode
                ? Response(RequestResult.Success, "", data)
                : Response(RequestResult.ProtocolError, $"{_code} {response.ReasonPhrase}", data);
        }
        catch (InvalidDataException ex)
        {
            return Response(RequestResult.DataProcessingError, ex.Message);
        }
        catch (OperationCanceledException) when (!ct.IsCancellationRequested)
        {
            return Response(RequestResult.ConnectionError, "Request timeout");
        }
        catch (Exception ex)
        {
            return Response(RequestResult.ConnectionError, ex.Message);
        }
        finally
        {
            if (hasSlot)
                DownloadSlots.Release();
        }

        void BeginPiece() => piece.CancelAfter(limits.PieceTime);
    }

    Response Response(RequestResult result, string error, byte[]? data = null) =>
        new(message.Method.Method, message.RequestUri!, result, _code, error, data ?? []);

    async Task<byte[]> Read(HttpContent content, Action beginPiece, CancellationToken end)
    {
        var size = content.Headers.ContentLength ?? 0;
        using var data = new MemoryStream();
        await using var stream = await content.ReadAsStreamAsync(end);
        var buffer = new byte[64 * 1024];
        while (true)
        {
            beginPiece();
            var count = await stream.ReadAtLeastAsync(
                buffer,
                TransferLimits.PieceLength,
                throwOnEndOfStream: false,
                end
            );
            if (count == 0)
                break;
            if (data.Length + count > limits.Length)
                throw new InvalidDataException(
                    $"The reply of {message.RequestUri!.GetLeftPart(UriPartial.Path)} exceeds {limits.Length} bytes"
                );
            data.Write(buffer, 0, count);
            if (size > 0)
                _progress = data.Length / (float)size;
        }
        _progress = 1;
        return data.ToArray();
    }
}
