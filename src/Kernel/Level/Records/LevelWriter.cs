using System.Text;
using System.Text.Json;

namespace Kernel.Level;

/// <summary>Formats level files with one record per line, to keep diffs readable.</summary>
public static class LevelWriter
{
    public static byte[] ToBytes(LevelData level)
    {
        // A document only indexes the text. Building a token tree would take longer than all the rest of saving.
        using var document = JsonDocument.Parse(level.ToText());
        var text = new StringBuilder();
        foreach (var member in document.RootElement.EnumerateObject())
        {
            var value = member.Value;
            var isList = value.ValueKind == JsonValueKind.Array;
            if (value.ValueKind == JsonValueKind.Null || isList && value.GetArrayLength() == 0)
                continue;
            text.Append(text.Length == 0 ? "{\n" : ",\n").Append($"  \"{member.Name}\": ");
            if (isList)
                text.Append("[\n    ")
                    .AppendJoin(",\n    ", value.EnumerateArray().Select(static record => record.GetRawText()))
                    .Append("\n  ]");
            else
                text.Append(value.GetRawText());
        }
        return Encoding.UTF8.GetBytes(text.Append("\n}\n").ToString());
    }
}
