using System.Text;

namespace Game.Services.Analytics;

/// <summary>Builds and posts the collector's form for one user.</summary>
sealed record QMXClient(string Url, string UserID)
{
    public const string LineSeparator = "#os#";

    /// <summary>Returns the form's fields. The lines are the last one.</summary>
    public Properties Form(string appName, IEnumerable<string> lines) =>
        new()
        {
            { "appName", appName },
            { "user_id", UserID },
            { "platform", Device.Platform },
            { "version", Device.Version },
            { "batchParams", string.Join(LineSeparator, lines) },
        };

    public static byte[] Encode(Properties form) =>
        Encoding.ASCII.GetBytes(
            string.Join(
                '&',
                form.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}")
            )
        );

    /// <summary>
    /// Encodes the form for these lines one by one, because strings of several megabytes would cause a full garbage
    /// collection. Call it off the main loop.
    /// </summary>
    public byte[] Encode(string[] lines)
    {
        using var body = new MemoryStream(2 * lines.Sum(line => line.Length));
        body.Write(Encode(Form(Device.AppCode, [])));
        foreach (var (index, line) in lines.Index())
            body.Write(Encoding.ASCII.GetBytes(Uri.EscapeDataString(index == 0 ? line : LineSeparator + line)));
        return body.ToArray();
    }

    public Task<Response> Post(byte[] encodedForm, CancellationToken ct) =>
        new Request(Url)
            .Method("POST")
            .ContentType("application/x-www-form-urlencoded")
            .Data(encodedForm)
            .Execute(ct: ct);
}
