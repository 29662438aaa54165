namespace Game.Events.PictureGallery;

readonly record struct GalleryPage(PictureGalleryPageConfig Config, GalleryPageRecord Record);

readonly record struct GalleryLevel(PictureGalleryLevelConfig Config, GalleryLevelRecord Record);

/// <summary>
/// Opens and completes the pages and pictures of a gallery. A saved entry without a configuration is passed over and
/// stays in the save.
/// </summary>
sealed class GalleryController(
    GalleryData data,
    GalleryLevelsRepository repository,
    RequirementChecker checker,
    PictureGalleryTracker tracker
)
{
    public IEnumerable<GalleryPage> Pages =>
        from record in data.Pages
        let config = repository.GetPage(record.Index)
        where config != null
        select new GalleryPage(config, record);

    public IEnumerable<GalleryLevel> Levels => Pages.SelectMany(page => LevelsOf(page.Record));
    public int CompletedLevelsCount => data.Pages.Sum(page => page.LevelsCompleted);
    public bool HasUnlockedLevel => data.UnlockedLevels.Count > 0;

    /// <summary>Adds a record for each page that has none. Existing pages never gain pictures.</summary>
    public void Initialize()
    {
        var added = repository.Pages.ExceptBy(data.Pages.Select(page => page.Index), page => page.Index).ToList();
        foreach (var config in added)
        {
            var status = data.Pages.Count == 0 ? GalleryPageStatus.Unlocked : GalleryPageStatus.Locked;
            var levels = repository
                .Levels.Where(level => config.LevelsRange.Contains(level.Index))
                .Select(level => new GalleryLevelRecord { Id = level.LayoutId, Index = level.Index });
            data.AddPage(
                new()
                {
                    Index = config.Index,
                    Status = status,
                    VisualStatus = status,
                    Levels = [.. levels],
                }
            );
            if (status == GalleryPageStatus.Unlocked)
                tracker.TrackPageUnlock(config.Id);
        }
        if (added.Count > 0)
            TryUpdateData();
    }

    /// <summary>Opens what the player has earned and completes the full pages. Visual statuses are left to the views.</summary>
    public void TryUpdateData()
    {
        var total = CompletedLevelsCount;
        foreach (var (config, page) in Pages)
        {
            if (page.Status == GalleryPageStatus.Locked && total >= config.LevelsToUnlock)
            {
                page.Status = GalleryPageStatus.Unlocked;
                tracker.TrackPageUnlock(config.Id);
            }
            if (page.Status != GalleryPageStatus.Unlocked)
                continue;
            foreach (var level in LevelsOf(page))
                TryUnlock(level);
            if (LevelsOf(page).All(level => level.Record.Status == GalleryLevelStatus.Completed))
                page.Status = GalleryPageStatus.Completed;
        }
    }

    public IEnumerable<GalleryLevel> LevelsOf(GalleryPageRecord page) =>
        from record in page.Levels
        let config = repository.GetLevel(record.Index)
        where config != null
        select new GalleryLevel(config, record);

    public GalleryLevelRecord? GetLevelRecord(int levelId) => data.GetLevelRecord(levelId);

    public void CompleteLevel(int levelId) => GetLevelRecord(levelId)?.Status = GalleryLevelStatus.Completed;

    public GalleryPageRecord? FindPageOf(int levelId) =>
        Pages.FirstOrDefault(page => page.Config.LevelsRange.Contains(levelId)).Record;

    public GalleryPage FirstPage(GalleryPageStatus status) =>
        Pages.FirstOrDefault(page => page.Record.Status == status);

    void TryUnlock(GalleryLevel level)
    {
        var (unlock, record) = (level.Config.UnlockData, level.Record);
        if (record.Status == GalleryLevelStatus.Initial)
            record.Status = unlock == null ? GalleryLevelStatus.Available : GalleryLevelStatus.Locked;
        if (
            record.Status != GalleryLevelStatus.Locked
            || unlock is not RequirementPictureUnlockData rule
            || !checker.Check(rule.Requirement)
        )
            return;
        record.Status = GalleryLevelStatus.Available;
        data.SetNew(record.Index, true);
    }
}
