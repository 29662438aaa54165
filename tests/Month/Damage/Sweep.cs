using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>
/// Changes the fields of documents one after the other to the values that are most likely to cost something. Fields
/// that differ only by their position in a list count as one.
/// </summary>
/// <param name="skip">The number of changes to each document to leave out.</param>
sealed class Sweep(int skip)
{
    static readonly string[] Numbers = ["2000000000", "1000000000", "-5", "0"];
    static readonly string[] Others = ["null", "\"x\"", "[]", "{}"];

    readonly Dictionary<string, Queue<(string Path, string Value)>> _edits = [];

    /// <summary>The number of changes that are left in the documents met so far.</summary>
    public int Left => _edits.Values.Sum(edits => edits.Count);

    /// <summary>Makes the next change to a document. Returns its description, or <c>null</c> if none is left.</summary>
    public string? Change(string name, JObject document)
    {
        if (!_edits.TryGetValue(name, out var edits))
            _edits[name] = edits = new(EditsOf(document).Skip(skip));
        if (!edits.TryDequeue(out var edit))
            return null;
        document.SelectToken(edit.Path)?.Replace(new JRaw(edit.Value));
        return $"{edit.Path} = {edit.Value}";
    }

    static IEnumerable<(string Path, string Value)> EditsOf(JObject document) =>
        document
            .Descendants()
            .OfType<JProperty>()
            .Where(member => member.Name != JsonPolymorph.Member && !member.Name.StartsWith('$'))
            .DistinctBy(member => string.Join('.', member.AncestorsAndSelf().OfType<JProperty>().Select(e => e.Name)))
            .SelectMany(member =>
                (member.Value.Type is JTokenType.Integer or JTokenType.Float ? Numbers.Concat(Others) : Others).Select(
                    value => (member.Value.Path, value)
                )
            );
}
