using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Compares JSON documents by their members and the kinds of their values, ignoring the values.</summary>
static class JsonShape
{
    /// <summary>Whether <paramref name="other"/> has every member and list entry of the document.</summary>
    public static bool IsWithin(JToken document, JToken other) =>
        JToken.DeepEquals(document, Intersect(document, other));

    /// <summary>Returns the part of the document that <paramref name="other"/> also has, or <c>null</c>.</summary>
    public static JToken? Intersect(JToken document, JToken? other)
    {
        switch (document, other)
        {
            case (JObject members, JObject otherMembers):
                var shared = new JObject();
                foreach (var member in members.Properties())
                    if (Intersect(member.Value, otherMembers[member.Name]) is { } value)
                        shared[member.Name] = value;
                return shared;
            case (JArray entries, JArray otherEntries):
                return entries.Count == otherEntries.Count
                    ? new JArray(entries.Zip(otherEntries, Intersect).OfType<JToken>())
                    : null;
            default:
                return IsSameKind(document, other) ? document : null;
        }
    }

    /// <summary>Copies the members that the target lacks from the source, and returns whether there were any.</summary>
    /// <param name="entryKey">The member by which list entries are matched. Without it, they are matched by position.</param>
    public static bool FillIn(JToken target, JToken source, string? entryKey)
    {
        var isChanged = false;
        switch (target, source)
        {
            case (JObject members, JObject sourceMembers):
                foreach (var member in sourceMembers.Properties())
                {
                    if (IsSameKind(member.Value, members[member.Name]))
                        isChanged |= FillIn(members[member.Name]!, member.Value, entryKey);
                    else
                    {
                        members[member.Name] = member.Value;
                        isChanged = true;
                    }
                }
                break;
            case (JArray entries, JArray sourceEntries) when entryKey != null:
                foreach (var entry in sourceEntries.OfType<JObject>().Where(entry => entry.ContainsKey(entryKey)))
                {
                    var match = entries
                        .OfType<JObject>()
                        .FirstOrDefault(own => JToken.DeepEquals(own[entryKey], entry[entryKey]));
                    if (match == null)
                        entries.Add(entry);
                    isChanged |= match == null || FillIn(match, entry, entryKey);
                }
                break;
            case (JArray entries, JArray sourceEntries) when entries.Count == sourceEntries.Count:
                foreach (var (entry, sourceEntry) in entries.Zip(sourceEntries))
                    isChanged |= FillIn(entry, sourceEntry, null);
                break;
        }
        return isChanged;
    }

    static bool IsSameKind(JToken token, JToken? other) =>
        token.Type == other?.Type || IsNumber(token) && IsNumber(other);

    static bool IsNumber(JToken? token) => token?.Type is JTokenType.Integer or JTokenType.Float;
}
