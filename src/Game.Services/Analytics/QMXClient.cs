namespace Game.Services.Analytics;

/// <summary>Builds and posts the collector's form for one user.</summary>
sealed record QMXClient(string Url, string UserID)
{
    public const string LineSeparator = "#os#";

    public Properties Form(string appName, IEnumerable<string> lines) =>
        new()
        {
            { "appName", appName },
            { "user_id", UserID },
            { "platform", Device.Platform },
            { "version", Device.Version },
            { "batchParams", string.Join(LineSeparator, lines) },
        };

    /// <summary>Encodes a form. A full queue is several megabytes, so call this off the main loop.</summary>
    public static string Encode(Properties form) =>
        string.Join('&', form.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"));

    public Task<Response> Post(string encodedForm, CancellationToken ct) =>
        new Request(Url)
            .Method("POST")
            .ContentType("application/x-www-form-urlencoded")
            .Data(encodedForm)
            .Execute(ct: ct);
}
