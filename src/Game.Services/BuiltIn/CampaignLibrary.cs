using Game.Services.Campaigns;
using Game.Services.Campaigns.Loading;

namespace Game.Services.BuiltIn;

/// <summary>The calendar and the campaign folders that the built-in services serve.</summary>
public sealed class CampaignLibrary(Content content, ECSettings extended)
{
    readonly Dictionary<string, ContentCatalog?> _catalogs = [];

    public string CalendarPath { get; set; } = content.PathOfConfig<Calendar>();

    /// <summary>The folder that holds one folder per content ID.</summary>
    public string Folder { get; set; } = content.PathOf("campaigns");

    /// <summary>Returns the catalogue of a folder, or <c>null</c>. It is computed once per run.</summary>
    internal ContentCatalog? GetCatalog(string contentID)
    {
        if (!_catalogs.TryGetValue(contentID, out var catalog))
            _catalogs[contentID] = catalog = CreateCatalog(contentID);
        return catalog;
    }

    /// <summary>Returns a file that its folder's catalogue lists, or <c>null</c>.</summary>
    internal byte[]? ReadFile(string contentID, string path) =>
        GetCatalog(contentID)?.Files.Any(file => file.Path == path) == true
            ? File.ReadAllBytes(Path.Combine(Folder, contentID, path))
            : null;

    ContentCatalog? CreateCatalog(string contentID)
    {
        var folder = Path.Combine(Folder, contentID);
        if (!PlainName.IsValid(contentID) || !Directory.Exists(folder))
            return null;
        // Leaves out hidden files and editors' backups.
        var paths = Directory
            .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'))
            .Where(PlainName.IsValidPath)
            .Order(StringComparer.Ordinal)
            .ToList();
        var placeholder = ContentCatalog.PlaceholderOf(paths.Exists(IsExtendedConfig) ? "EC" : "LC");
        return new(contentID, paths.ConvertAll(Describe));

        CatalogFile Describe(string path) =>
            new(
                path,
                $"{placeholder}{contentID}/{path}",
                ContentCatalog.HashOf(File.ReadAllBytes(Path.Combine(folder, path)))
            );
    }

    bool IsExtendedConfig(string path) =>
        path.EndsWith(ContentCatalog.CONFIG_ENDING, StringComparison.Ordinal)
        && extended.Get(path[..^ContentCatalog.CONFIG_ENDING.Length]) != null;
}
