using System.Diagnostics.CodeAnalysis;

namespace Core.Gameplay;

/// <summary>One level of the progression.</summary>
public interface ILevelInfo
{
    /// <summary>Whether the player returns to the home screen after this level.</summary>
    bool ForceMeta { get; }

    /// <summary>Whether the level may be repeated once all levels are won.</summary>
    bool CanLooped { get; }

    int Version { get; }
    Difficulty Difficulty { get; }

    /// <summary>The text of the level file.</summary>
    AssetReference<string> LevelDataReference { get; }
    string LayoutId { get; }
}

/// <summary>An ordered list of levels.</summary>
public interface ILevelGroupInfo
{
    string GroupId { get; }
    bool Infinite { get; }
    int TotalLevels { get; }

    /// <summary>Returns the level nearest to the index, or <c>null</c> if the group is empty.</summary>
    ILevelInfo? GetLevel(int index);

    bool TryGetLevel(int levelId, [NotNullWhen(true)] out ILevelInfo? info);
}

/// <summary>Defines the order and difficulty of the levels.</summary>
public interface IProgressionConfig
{
    string CurveID { get; }
    ILevelGroupInfo Levels { get; }

    /// <summary>Levels after this one are played again when all are done.</summary>
    int LoopStart { get; }

    /// <summary>The first level number that can be hard.</summary>
    int HardLevelStart { get; }

    /// <summary>The interval between hard levels; -1 for every level, 0 for none.</summary>
    int HardLevelStep { get; }

    ILevelReward NormalLevelReward { get; }
    ILevelReward HardLevelReward { get; }
}

/// <summary>The current progression, which can change with the player's experience.</summary>
public interface IProgressionConfigProvider : IProgressionConfig
{
    event Action? Updated;
}

/// <summary>Levels that replace a range of others.</summary>
public interface ILevelsPack
{
    /// <summary>The replaced levels, both bounds inclusive.</summary>
    RangeInt LevelsRange { get; }

    /// <summary>The replacements, beginning at the start of the range.</summary>
    IReadOnlyList<ILevelInfo> Levels { get; }
}

public interface IExtendedProgressionLevelsPackConfig : ILevelsPack
{
    string GroupId { get; }
    IReadOnlyList<ILevelsPack> LevelsPacks { get; }
    bool TryGetLevel(string layoutId, [NotNullWhen(true)] out ILevelInfo? info);
}
