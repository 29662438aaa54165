namespace Core.Data;

public enum RequestResult
{
    Success,

    /// <summary>No response was received.</summary>
    ConnectionError,

    /// <summary>The server returned an error code.</summary>
    ProtocolError,

    /// <summary>The response could not be read.</summary>
    DataProcessingError,
}
