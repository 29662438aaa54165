using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Finds what still stands in a document that breaks off or turns into rubbish somewhere.</summary>
static class ProfileRescue
{
    /// <summary>Everything before the break but the record it goes through; nothing when not even the beginning can be read.</summary>
    public static string? Salvage(string text)
    {
        var into = new JTokenWriter();
        var isWhole = false;
        try
        {
            using var reader = new JsonTextReader(new StringReader(text))
            {
                DateParseHandling = DateParseHandling.None,
            };
            while (!isWhole && reader.Read())
            {
                into.WriteToken(reader, writeChildren: false);
                isWhole = reader is { Depth: 0, TokenType: JsonToken.EndObject };
            }
        }
        catch (JsonException) { } // the break

        if (into.Token is not JObject { Last: JProperty last } document)
            return null;
        if (!isWhole)
            (last is { Name: "Records", Value: JObject { Last: { } broken } } ? broken : last).Remove();
        return document.ContainsKey("UserID") ? document.ToString(Formatting.None) : null;
    }
}
