using Kernel.Configs;

namespace Editor.Library;

/// <summary>The settings of a bulk download from the level server. The editor has no download itself.</summary>
sealed record LevelDownloader(ILevelsServerProvider Server, IGroupFilter GroupFilter, string LevelsFolder)
{
    /// <summary>Captures the number in a level's name.</summary>
    public const string REG_NAME = @"\w*_(\d*)";

    public enum EventType
    {
        Nope,
        DailyLevels,
        StepsLimit,
        PictureGallery,
    }

    public enum OperationResult
    {
        Success,
        Skip,
        Error,
    }

    public bool SkipNoPublished { get; init; }
    public bool FillGaps { get; init; }
    public bool SortingByNameNumber { get; init; }
    public EventType Event { get; init; }
    public int EventGeneration { get; init; }

    /// <summary>Describes one downloaded level file.</summary>
    public sealed record FileInfo(
        int Index,
        string Name,
        int NameNumber,
        Difficulty Difficulty,
        string GroupID,
        string LevelID,
        bool ForceMeta,
        bool CanLooped,
        int Version,
        int Time,
        int Steps,
        string Size,
        string Path
    );
}

/// <summary>The settings of a migration of groups between two level servers. The editor has no migration itself.</summary>
sealed record LevelMigrator(string FromServer, string ToServer, IReadOnlyList<string> Groups)
{
    public bool InProcess { get; set; }

    public void ResetProcessMark() => InProcess = false;

    public void Migrate() => DoIt().Forget();

    public Task DoIt() =>
        Task.FromException(new NotSupportedException($"Migrating levels from {FromServer} is not supported"));
}
