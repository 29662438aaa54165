using System.Net;

namespace Core.Data;

/// <summary>A body that is sent in pieces, so that a slow upload can be told from a dead connection.</summary>
sealed class RequestBody(byte[] body) : ByteArrayContent(body)
{
    readonly byte[] _body = body;

    /// <summary>Called after each piece.</summary>
    public Action? Sent { get; set; }

    protected override async Task SerializeToStreamAsync(
        Stream stream,
        TransportContext? context,
        CancellationToken cancellationToken
    )
    {
        for (var start = 0; start < _body.Length; start += TransferLimits.PieceLength)
        {
            var piece = _body.AsMemory(start, Math.Min(TransferLimits.PieceLength, _body.Length - start));
            await stream.WriteAsync(piece, cancellationToken);
            Sent?.Invoke();
        }
    }
}
