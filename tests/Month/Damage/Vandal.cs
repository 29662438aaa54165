using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>Damages a text in one place: as a bad disk would, or as a wrong edit of JSON would.</summary>
sealed class Vandal(Random random)
{
    static readonly string[] Values =
    [
        "null",
        "0",
        "-1",
        "7",
        "2147483647",
        "-9223372036854775808",
        "0.5",
        "1e300",
        "true",
        "\"\"",
        "\"../x\"",
        "[]",
        "[null]",
        "{}",
    ];

    /// <summary>Describes the latest damage.</summary>
    public string Last { get; private set; } = "";

    public string Damage(string text) =>
        random.Next(3) > 0 && TryParse(text) is { } root ? DamageJson(root) : DamageText(text);

    static JContainer? TryParse(string text)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(text))
            {
                DateParseHandling = DateParseHandling.None,
            };
            return JToken.Load(reader) is JContainer { HasValues: true } root ? root : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    string DamageText(string text)
    {
        var at = random.Next(text.Length);
        var end = Math.Min(text.Length, at + random.Next(1, 40));
        var sign = (char)random.Next(32, 127);
        (Last, var damaged) = random.Next(4) switch
        {
            0 => ("cut off", text[..at]),
            1 => ("gap", text[..at] + text[end..]),
            2 => ("stutter", text[..end] + text[at..]),
            _ => ($"'{sign}'", text[..at] + sign + text[Math.Min(text.Length, at + 1)..]),
        };
        Last += $" after {text[Math.Max(0, at - 40)..at].ReplaceLineEndings(" ")}";
        return damaged;
    }

    string DamageJson(JContainer root)
    {
        // Walking down instead of drawing from all values keeps long lists from taking all the damage.
        JToken victim = root;
        do
        {
            victim = victim.Children().ElementAt(random.Next(victim.Children().Count()));
            victim = (victim as JProperty)?.Value ?? victim;
        } while (victim.HasValues && random.Next(8) > 0);

        var (path, value) = (victim.Path, Values[random.Next(Values.Length)]);
        switch (random.Next(6))
        {
            case 0:
                (victim.Parent as JProperty ?? victim).Remove();
                Last = $"{path} removed";
                break;
            case 1 when victim.Parent is JArray:
                victim.AddAfterSelf(victim.DeepClone());
                Last = $"{path} doubled";
                break;
            default:
                victim.Replace(new JRaw(value));
                Last = $"{path} = {value}";
                break;
        }
        return root.ToString(Formatting.None);
    }
}
