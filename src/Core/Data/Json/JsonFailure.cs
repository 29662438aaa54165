using Newtonsoft.Json;

namespace Core.Data;

public static class JsonFailure
{
    /// <summary>Creates an exception that includes the reader's position in the document.</summary>
    public static Serialization.JsonException Failure(this JsonReader reader, string message, Exception? ex = null) =>
        new(message, reader, ex);
}
