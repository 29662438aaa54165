namespace Editor.Colors;

/// <summary>
/// Keeps the colors of the level's first painter in step with the hidden blocks. Colors are searched from the end of the
/// list. Without a painter, or without the color, nothing changes.
/// </summary>
static class ConveyorPainterUtility
{
    /// <summary>Returns the color that a painter must supply for a record, or <c>null</c> if it needs none.</summary>
    public static int? HiddenColor(this ILevelRecord record) =>
        record is BlockHiddenData or BlockBoxData { Hidden: true } or BlockMysteryData { Hidden: true }
            ? record.InnerBlock()!.Color
            : null;

    /// <summary>Returns the colors that a painter must supply: those of hidden blocks, then those of hidden covers.</summary>
    public static List<int> GetHiddenColors(this LevelData level) =>
        [.. level.GetAllFeatures().Select(HiddenColor).OfType<int>()];

    /// <summary>Adds a feature, and its color to the painter if it is hidden. <c>Delete</c> does the reverse.</summary>
    public static void AddFeature(this LevelEdit edit, FeatureData feature)
    {
        if (edit.Add(feature).HiddenColor() is { } color)
            edit.AddColorToPainter(color);
    }

    public static void AddColorToPainter(this LevelEdit edit, int color)
    {
        if (edit.Level.ConveyorPainters is [var painter, ..])
            edit.SetList(painter, painter.Colors, painter.Colors.Append(color));
    }

    public static void RemoveColorFromPainter(this LevelEdit edit, int color) => edit.ReplaceLast(color, []);

    public static void ChangeColorInPainter(this LevelEdit edit, int oldColor, int newColor) =>
        edit.ReplaceLast(oldColor, [newColor]);

    static void ReplaceLast(this LevelEdit edit, int color, int[] with)
    {
        if (edit.Level.ConveyorPainters is [var painter, ..] && painter.Colors.LastIndexOf(color) is >= 0 and var index)
            edit.SetList(
                painter,
                painter.Colors,
                [.. painter.Colors[..index], .. with, .. painter.Colors[(index + 1)..]]
            );
    }
}
