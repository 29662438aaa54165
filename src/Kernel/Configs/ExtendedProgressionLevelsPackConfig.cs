using System.Diagnostics.CodeAnalysis;

namespace Kernel.Configs;

public sealed record LevelsPack(RangeInt LevelsRange, params IReadOnlyList<ILevelInfo> Levels) : ILevelsPack;

/// <summary>Levels that a campaign adds to the progression.</summary>
public sealed record ExtendedProgressionLevelsPackConfig(
    string GroupId,
    RangeInt LevelsRange,
    params IReadOnlyList<ILevelInfo> Levels
) : IExtendedProgressionLevelsPackConfig
{
    public IReadOnlyList<ILevelsPack> LevelsPacks { get; init; } = [];

    public bool TryGetLevel(string layoutId, [NotNullWhen(true)] out ILevelInfo? info)
    {
        info = Levels.FirstOrDefault(level => level.LayoutId == layoutId);
        return info != null;
    }
}
