namespace Game.Services.Support;

/// <summary>Opens the support page in the browser, with the ticket's tags and fields in the query.</summary>
sealed class BrowserSupportDesk(ServerConfig servers, IPlatform platform) : ISupportDesk
{
    /// <summary>The key of the support page in the <see cref="ServerConfig"/>.</summary>
    public const string Server = "Support";

    SupportLanguage _language;
    IReadOnlyList<string> _tags = [];
    IReadOnlyDictionary<string, string> _fields = new Dictionary<string, string>();

    public bool IsAvailable => servers.Has(Server);

    public Task<bool> Initialize(SupportOptions options)
    {
        _language = options.Language;
        return Task.FromResult(true);
    }

    public void SetConversationTags(IReadOnlyList<string> tags) => _tags = tags;

    public Task SetConversationFields(IReadOnlyDictionary<string, string> fields)
    {
        _fields = fields;
        return Task.CompletedTask;
    }

    public Task ShowConversation() => Open("conversation");

    public Task ShowHome() => Open("home");

    public Task<int?> GetUnreadMessageCount() => Task.FromResult<int?>(0);

    Task Open(string screen)
    {
        if (servers.Get(Server) is { } address)
            platform.OpenUrl(
                new Uri(address)
                    .Query("screen", screen)
                    .Query("language", _language.ToString())
                    .Query("tags", string.Join(',', _tags))
                    .Query(_fields)
                    .AbsoluteUri
            );
        return Task.CompletedTask;
    }
}
