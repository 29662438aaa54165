using System.Diagnostics.CodeAnalysis;

namespace Core.Gameplay;

public enum Difficulty
{
    Normal,
    Hard,
    SuperHard,
    Bonus,
}

/// <summary>One level of the progression.</summary>
public interface ILevelInfo
{
    /// <summary>The player returns to the meta screen after it.</summary>
    bool ForceMeta { get; }

    /// <summary>May be drawn again when the levels have run out.</summary>
    bool CanLooped { get; }

    int Version { get; }
    Difficulty Difficulty { get; }

    /// <summary>The text of the level file.</summary>
    AssetReference<string> LevelDataReference { get; }
    string LayoutId { get; }
}

public interface ILevelReward
{
    Reward? Reward { get; }
}

/// <summary>The levels in their order.</summary>
public interface ILevelGroupInfo
{
    string GroupId { get; }
    bool Infinite { get; }
    int TotalLevels { get; }

    /// <summary>The nearest level there is; nothing in an empty group.</summary>
    ILevelInfo? GetLevel(int index);

    bool TryGetLevel(int levelId, [NotNullWhen(true)] out ILevelInfo? info);
}

/// <summary>Which levels the player meets, and how hard they are.</summary>
public interface IProgressionConfig
{
    string CurveID { get; }
    ILevelGroupInfo Levels { get; }

    /// <summary>Levels after this one are played again when all are done.</summary>
    int LoopStart { get; }

    /// <summary>The first level number that can be hard.</summary>
    int HardLevelStart { get; }

    /// <summary>From there on every so-manieth is; -1: every one, 0: none.</summary>
    int HardLevelStep { get; }

    ILevelReward NormalLevelReward { get; }
    ILevelReward HardLevelReward { get; }
}

/// <summary>The progression in force: it can change with the player's experience.</summary>
public interface IProgressionConfigProvider : IProgressionConfig
{
    event Action? Updated;
}

/// <summary>Levels that take the place of a range of others.</summary>
public interface ILevelsPack
{
    /// <summary>Both ends included.</summary>
    RangeInt LevelsRange { get; }

    /// <summary>The first is for the start of the range.</summary>
    IReadOnlyList<ILevelInfo> Levels { get; }
}

public interface IExtendedProgressionLevelsPackConfig : ILevelsPack
{
    string GroupId { get; }
    IReadOnlyList<ILevelsPack> LevelsPacks { get; }
    bool TryGetLevel(string layoutId, [NotNullWhen(true)] out ILevelInfo? info);
}
