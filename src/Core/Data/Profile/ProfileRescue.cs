using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Core.Data;

/// <summary>Recovers the readable start of a truncated or corrupted profile.</summary>
static class ProfileRescue
{
    /// <summary>Returns the complete records before the damage, or null if the user id is unreadable.</summary>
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
        catch (JsonException) { } // Reading stops at the damage.

        if (into.Token is not JObject { Last: JProperty last } document)
            return null;
        if (!isWhole)
            (last is { Name: "Records", Value: JObject { Last: { } broken } } ? broken : last).Remove();
        return document.ContainsKey("UserID") ? document.ToString(Formatting.None) : null;
    }
}
