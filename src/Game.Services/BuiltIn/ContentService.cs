using Game.Services.Campaigns.Loading;

namespace Game.Services.BuiltIn;

/// <summary>Serves each campaign folder with a generated catalogue.</summary>
public sealed class ContentService(CampaignLibrary library) : IService
{
    public const string ADDRESS = "builtin://content/";

    public string Name => "content";

    public Reply Answer(Call call) =>
        call.Path.Split('/', 3) switch
        {
            ["", var content, ContentCatalog.FILENAME] when library.GetCatalog(content) is { } catalog => Reply.Text(
                Json.Serialize(catalog)
            ),
            ["", var content, var path] when library.ReadFile(content, path) is { } data => new(200, data),
            _ => Reply.NotFound,
        };
}
