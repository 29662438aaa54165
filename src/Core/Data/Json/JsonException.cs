using System.Globalization;
using Newtonsoft.Json;

// Not in Core.Data, which every project imports: there it would clash with the library's class of the same name.
namespace Core.Data.Serialization;

/// <summary>The error that the game's converters raise. It names the position in the document if it is known.</summary>
public sealed class JsonException : JsonSerializationException
{
    public JsonException(string message)
        : base(message) { }

    public JsonException(string message, Exception inner)
        : base(message, inner) { }

    public JsonException(string message, JsonReader reader, Exception? inner)
        : this(message, reader.Path, reader as IJsonLineInfo, inner) { }

    JsonException(string message, string path, IJsonLineInfo? at, Exception? inner)
        : base(FormatMessage(at, path, message), path, at?.LineNumber ?? 0, at?.LinePosition ?? 0, inner) { }

    public static string FormatMessage(IJsonLineInfo? at, string path, string message)
    {
        if (!message.EndsWith(Environment.NewLine, StringComparison.Ordinal))
        {
            message = message.Trim();
            message += message.EndsWith('.') ? " " : ". ";
        }
        var place = at?.HasLineInfo() == true ? $", line {at.LineNumber}, position {at.LinePosition}" : "";
        return string.Create(CultureInfo.InvariantCulture, $"{message}Path '{path}'{place}.");
    }
}
