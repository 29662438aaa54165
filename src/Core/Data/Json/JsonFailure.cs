using System.Globalization;
using Newtonsoft.Json;

namespace Core.Data;

/// <summary>Creates exceptions that include the position in the document.</summary>
public static class JsonFailure
{
    public static JsonSerializationException Failure(this JsonReader reader, string message, Exception? ex = null)
    {
        var at = reader as IJsonLineInfo;
        return new(
            FormatMessage(at, reader.Path, message),
            reader.Path,
            at?.LineNumber ?? 0,
            at?.LinePosition ?? 0,
            ex
        );
    }

    static string FormatMessage(IJsonLineInfo? at, string path, string message)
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
