using System.Text;

namespace Core.Data;

public enum RequestResult
{
    Success,

    /// <summary>No answer came.</summary>
    ConnectionError,

    /// <summary>The server refused: the code says why.</summary>
    ProtocolError,

    /// <summary>An answer came that cannot be read.</summary>
    DataProcessingError,
}

/// <summary>What came of one attempt.</summary>
public sealed record Response(string Method, Uri Uri, RequestResult Result, int Code, string Error, byte[] Data)
{
    public string Text => Encoding.UTF8.GetString(Data);

    /// <summary>Whether another try may end better: not when the server understood and refused.</summary>
    public bool IsRetryable =>
        Result == RequestResult.ConnectionError
        || (Result == RequestResult.ProtocolError || Error.Length > 0) && Code is 408 or 429 or >= 500 and <= 599;
}
