namespace Editor.Library;

/// <summary>Refuses a level that has more or fewer blocks of a kind than slots that want them, on any layer.</summary>
sealed class LevelPublishValidator(LevelStatistics statistics, ColorPaletteManager palette) : ILevelPublishValidator
{
    public bool CanPublish(out string? error)
    {
        var rows = statistics.GetFieldStat(onlyGenerator: false, allLayers: true);

        // A painter's colors have no shape, so hidden blocks of all shapes are compared with them together.
        var hidden = new StatItem(StatItemIcon.Box, -1)
        {
            Blocks = rows.Sum(static row => row.IsHidden ? row.Blocks : 0),
            Slots = rows.Sum(static row => row.IsHidden ? row.Slots : 0),
        };
        error = rows.Where(static row => !row.IsHidden)
            .Append(hidden)
            .Where(static row => row.Blocks != row.Slots)
            .OrderBy(static row => row.Color < 0)
            .Select(BuildError)
            .FirstOrDefault();
        return error == null;
    }

    string BuildError(StatItem row) =>
        $"Check slots/blocks!\n {GetColorInfo(row.Color)}, shape: {row.Icon}, blocks: {row.Blocks}, slots: {row.Slots}.";

    string GetColorInfo(int color) =>
        color < 0 ? "any color" : $"color: <color=#{palette.GetColorByIndex(color)}>■</color>";
}
