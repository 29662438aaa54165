using System.Text;

namespace Core.Data;

/// <summary>The outcome of one attempt.</summary>
public sealed record Response(string Method, Uri Uri, RequestResult Result, int Code, string Error, byte[] Data)
{
    public string Text => Encoding.UTF8.GetString(Data);

    /// <summary>Whether the failure may be temporary, so that a retry can succeed.</summary>
    public bool IsRetryable =>
        Result == RequestResult.ConnectionError
        || (Result == RequestResult.ProtocolError || Error.Length > 0) && Code is 408 or 429 or >= 500 and <= 599;
}
