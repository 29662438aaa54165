using System.Text;
using System.Web;
using Newtonsoft.Json.Linq;

namespace Game.Testing;

/// <summary>
/// A save server with one account that all devices share. It accepts an upload that continues the stored save or is
/// forced, and offers the stored save otherwise.
/// </summary>
public sealed class SaveServer : IService
{
    public string Name => "saves";
    public long SaveID { get; set; }

    /// <summary>The stored profile's JSON.</summary>
    public string? Document { get; set; }

    public static Reply Signed(string? status, long? saveID = null, string? data = null) =>
        Reply.Text(
            new JObject
            {
                ["status"] = status,
                ["saveID"] = saveID,
                ["data"] = data,
                ["timestamp"] = 1_780_000_000,
                ["sign"] = Request.SignatureOf('7', $"{status}{saveID}{data}"),
            }.ToString()
        );

    public Reply Answer(Call call)
    {
        var query = HttpUtility.ParseQueryString(call.Uri.Query);
        if (call.Path == "/archived/states")
        {
            Document = null;
            return Reply.Text("");
        }
        var signed = string.Concat(query.AllKeys.Where(key => key != "s").Select(key => query[key])) + call.Body;
        if (call.Path != "/sync" || query["s"] != Request.SignatureOf(query["s"]![0], signed))
            return Reply.NotFound;
        if (Document != null && query["saveID"] != $"{SaveID}" && query["force"] != "true")
            return Signed("SYNCHRO", SaveID, Convert.ToBase64String(Encoding.UTF8.GetBytes(Document)));
        Document = Encoding.UTF8.GetString(Convert.FromBase64String(call.Body));
        return Signed("OK", ++SaveID);
    }
}
