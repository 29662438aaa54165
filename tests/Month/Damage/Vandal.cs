/*
 * Makes one random change to a text and describes it in Last, which the next damage overwrites.
 * Damage tries to parse the text and changes one value of the document, but falls back to
 * DamageText for a third of the texts and for those that are no filled JSON object or array.
 * DamageText works on characters and knows nothing of JSON. All draws come from the generator that
 * the caller passes in.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>Damages a text in one place: as a bad disk would, or as a wrong edit of JSON would.</summary>
sealed class Vandal(Random random)
{
    /// <summary>
    /// Written into the document as they stand, so strings bring their own quotes. The limits of
    /// 32-bit and 64-bit integers are among them.
    /// </summary>
    static readonly string[] Values =
    [
        "null",
        "0",
        "-1",
        "7",
        "2147483647",
        "-2147483648",
        "9223372036854775807",
        "-9223372036854775808",
        "253402300800",
        "0.5",
        "1e300",
        "true",
        "\"\"",
        "\"Unheard\"",
        "\"../x\"",
        "[]",
        "[null]",
        "{}",
    ];

    /// <summary>Describes the latest damage.</summary>
    public string Last { get; set; } = "";

    public string Damage(string text)
    {
        if (random.Next(3) == 0 || TryParse(text) is not { } root)
            return DamageText(text);
        Damage(root);
        return root.ToString(Formatting.None);
    }

    /// <summary>Damages a document as a wrong edit, another version or a faulty server would.</summary>
    public void Damage(JContainer root)
    {
        // Walking down instead of drawing from all values keeps long lists from taking all the damage.
        JToken victim = root;
        // The first step is always taken, so the root is never the victim. Each further one
        // follows with a chance of 7 in 8 while there are children, and a property is passed over
        // for its value.
        do
        {
            victim = AnyChild(victim);
            victim = (victim as JProperty)?.Value ?? victim;
        } while (victim.HasValues && random.Next(8) > 0);

        // Read before the change, since a token that was removed no longer has this path.
        var path = victim.Path;
        // Outside a list, draws 1 to 3 fail their conditions and end in the default, which thus
        // replaces the value in at least 6 of 8 cases.
        switch (random.Next(8))
        {
            // A property cannot exist without its value, so it is removed as a whole.
            case 0:
                (victim.Parent as JProperty ?? victim).Remove();
                Last = $"{path} removed";
                break;
            case 1 or 2 when victim.Parent is JArray:
                victim.AddAfterSelf(victim.DeepClone());
                Last = $"{path} doubled";
                break;
            case 3 when victim.Parent is JArray:
                victim.AddAfterSelf(JValue.CreateNull());
                Last = $"an empty entry after {path}";
                break;
            // Copies a top-level value over the victim, unless the victim is that value or lies
            // within it.
            case 4 when AnyChild(root) is var other && !victim.AncestorsAndSelf().Contains(other):
                other = (other as JProperty)?.Value ?? other;
                Last = $"{path} = {other.Path}";
                victim.Replace(other.DeepClone());
                break;
            default:
                var value = Values[random.Next(Values.Length)];
                victim.Replace(new JRaw(value));
                Last = $"{path} = {value}";
                break;
        }
    }

    static JContainer? TryParse(string text)
    {
        try
        {
            // Dates stay strings. Parsed ones could be written back in another form, which would
            // change places that were not damaged.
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

    /// <summary>Damages a text as a bad disk or a broken connection would.</summary>
    public string DamageText(string text)
    {
        // The first character is spared if there are others: a length of 10 gives 1 to 9. An empty
        // text gives 0, and a single character gives 1, its end.
        var at = random.Next(Math.Min(1, text.Length), Math.Max(1, text.Length));
        // For "abcdefghij" with at = 4 and end = 6, the gap leaves "abcdghij" and the stutter
        // makes "abcdefefghij".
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

    /// <summary>
    /// The parent must have a child, or ElementAt throws. Callers of Damage with a document must
    /// therefore not pass an empty one.
    /// </summary>
    JToken AnyChild(JToken parent) => parent.Children().ElementAt(random.Next(parent.Children().Count()));
}
