using Game.Meta.LiveOps;
using Newtonsoft.Json;

namespace Game.Events.PictureGallery;

[JsonConverter(typeof(JsonConverterStringEnum))]
enum GalleryLevelStatus
{
    /// <summary>Its page is not open yet.</summary>
    Initial = 0,

    /// <summary>It waits for an advert, a payment or a requirement.</summary>
    Locked = 1,
    Available = 2,
    Completed = 3,
}

[JsonConverter(typeof(JsonConverterStringEnum))]
enum GalleryPageStatus
{
    Locked = 0,
    Unlocked = 1,
    Completed = 2,
}

sealed class PictureGalleryRecord : DayFeatureRecord
{
    /// <summary>Whether the info window has opened by itself.</summary>
    [JsonProperty("InfoWindowShow")]
    public bool InfoWindowShow
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("MainWindowShow")]
    public bool MainWindowShow
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("GalleryData")]
    public GalleryData GalleryData { get; init; } = new();
}

sealed class GalleryData : ProfileRecord
{
    [JsonProperty("Pages", Order = 0)]
    readonly List<GalleryPageRecord> _pages = [];

    [JsonProperty("UnlockedLevels", Order = 2)]
    readonly HashSet<int> _unlockedLevels = [];

    public IReadOnlyList<GalleryPageRecord> Pages => _pages;

    /// <summary>The picture that was started last, or 0.</summary>
    [JsonProperty("LastPlayedLevel", Order = 1)]
    public int LastPlayedLevel
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The pictures that a requirement has opened since the player last looked.</summary>
    public IReadOnlyCollection<int> UnlockedLevels => _unlockedLevels;

    public void AddPage(GalleryPageRecord page)
    {
        _pages.Add(page);
        SetDirty();
    }

    public void SetNew(int levelId, bool isNew)
    {
        if (isNew ? _unlockedLevels.Add(levelId) : _unlockedLevels.Remove(levelId))
            SetDirty();
    }

    public void ClearNew()
    {
        _unlockedLevels.Clear();
        SetDirty();
    }

    /// <summary>Returns a picture's record. If two pages have one, the later page's counts.</summary>
    public GalleryLevelRecord? GetLevelRecord(int levelId) =>
        Pages.Reverse().SelectMany(page => page.Levels).FirstOrDefault(level => level.Index == levelId);
}

sealed class GalleryPageRecord : ProfileRecord
{
    [JsonProperty("Index"), Count]
    public int Index { get; init; }

    [JsonProperty("Status")]
    public GalleryPageStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The status that the player has seen. It becomes completed when the page's prize is paid.</summary>
    [JsonProperty("VisualStatus")]
    public GalleryPageStatus VisualStatus
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Levels")]
    public IReadOnlyList<GalleryLevelRecord> Levels { get; init; } = [];

    /// <summary>Whether the page is new among the finished ones.</summary>
    [JsonProperty("NotificatorRequested")]
    public bool NotificatorRequested
    {
        get;
        set => Set(ref field, value);
    }

    public int LevelsCompleted => Levels.Count(level => level.Status == GalleryLevelStatus.Completed);
}

sealed class GalleryLevelRecord : ProfileRecord
{
    /// <summary>The level's layout ID.</summary>
    [JsonProperty("Id")]
    public string Id { get; init; } = "";

    [JsonProperty("Index"), Count]
    public int Index { get; init; }

    [JsonProperty("Attempt"), Count]
    public int Attempt
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Status")]
    public GalleryLevelStatus Status
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The status that the player has seen. Views draw this one, and animate the difference once.</summary>
    [JsonProperty("VisualStatus")]
    public GalleryLevelStatus VisualStatus
    {
        get;
        set => Set(ref field, value);
    }
}
