using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Kernel.Level;

/// <summary>Formats level files with one record per line, to keep diffs readable.</summary>
public static class LevelWriter
{
    public static byte[] ToBytes(LevelData level)
    {
        var text = new StringBuilder();
        foreach (var member in Json.Parse(level.ToText()).Properties())
        {
            if (member.Value is JArray { Count: 0 } or { Type: JTokenType.Null })
                continue;
            text.Append(text.Length == 0 ? "{\n" : ",\n").Append($"  \"{member.Name}\": ");
            if (member.Value is JArray list)
                text.Append("[\n    ").AppendJoin(",\n    ", list.Select(LineOf)).Append("\n  ]");
            else
                text.Append(LineOf(member.Value));
        }
        return Encoding.UTF8.GetBytes(text.Append("\n}\n").ToString());
    }

    static string LineOf(JToken token) => token.ToString(Formatting.None);
}
