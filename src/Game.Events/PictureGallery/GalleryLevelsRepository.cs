namespace Game.Events.PictureGallery;

interface IGalleryLevelSource
{
    IReadOnlyList<PictureGalleryPageConfig> Pages { get; }
    IReadOnlyList<PictureGalleryLevelConfig> Levels { get; }
}

/// <summary>The configured pages and pictures by index. Of two with one index, the first stays.</summary>
sealed class GalleryLevelsRepository
{
    readonly SortedDictionary<int, PictureGalleryPageConfig> _pages = [];
    readonly SortedDictionary<int, PictureGalleryLevelConfig> _levels = [];

    public IEnumerable<PictureGalleryPageConfig> Pages => _pages.Values;
    public IEnumerable<PictureGalleryLevelConfig> Levels => _levels.Values;

    public void Register(IGalleryLevelSource source)
    {
        foreach (var page in source.Pages.Where(page => !_pages.TryAdd(page.Index, page)))
            Log.Warning($"[PictureGallery] Page {page.Id} is already registered!");
        foreach (var level in source.Levels.Where(level => !_levels.TryAdd(level.Index, level)))
            Log.Warning($"[PictureGallery] Level {level.LayoutId} is already registered!");
    }

    public void Unregister(IGalleryLevelSource source)
    {
        foreach (var page in source.Pages.Where(page => !_pages.Remove(page.Index)))
            Log.Warning($"[PictureGallery] Page {page.Id} is not registered!");
        foreach (var level in source.Levels.Where(level => !_levels.Remove(level.Index)))
            Log.Warning($"[PictureGallery] Level {level.LayoutId} is not registered!");
    }

    public PictureGalleryPageConfig? GetPage(int pageIndex) => _pages.GetValueOrDefault(pageIndex);

    public PictureGalleryLevelConfig? GetLevel(int levelIndex) => _levels.GetValueOrDefault(levelIndex);
}
