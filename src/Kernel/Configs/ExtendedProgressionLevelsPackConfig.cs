using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;

namespace Kernel.Configs;

/// <summary>Levels that replace a range of level indices.</summary>
public record LevelsPack(
    [property: JsonRequired] RangeInt LevelsRange,
    [property: JsonRequired] params IReadOnlyList<LevelInfo> Levels
) : ILevelsPack
{
    IReadOnlyList<ILevelInfo> ILevelsPack.Levels => Levels;
}

/// <summary>Levels that a campaign adds to the progression.</summary>
public sealed record ExtendedProgressionLevelsPackConfig(
    string GroupId,
    RangeInt LevelsRange,
    params IReadOnlyList<LevelInfo> Levels
) : LevelsPack(LevelsRange, Levels), IExtendedProgressionLevelsPackConfig
{
    public IReadOnlyList<LevelsPack> LevelsPacks { get; init; } = [];

    IReadOnlyList<ILevelsPack> IExtendedProgressionLevelsPackConfig.LevelsPacks => LevelsPacks;

    public bool TryGetLevel(string layoutId, [NotNullWhen(true)] out ILevelInfo? info)
    {
        info = Levels.FirstOrDefault(level => level.LayoutId == layoutId);
        return info != null;
    }
}
