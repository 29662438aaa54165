using Kernel;

namespace Editor.Document;

/// <summary>Finds the first reason why the edited level cannot be played.</summary>
sealed class PlayChecks(
    LevelModelEditor editor,
    IUndoManager history,
    ColorPaletteManager palette,
    ViewConfig viewConfig
)
{
    LevelData Level => editor.LevelData;

    /// <summary>Returns a message about the conveyor, its painter or its portals, or <c>null</c>.</summary>
    public string? FindProblem() => CheckConveyor() ?? CheckPainter() ?? CheckPortals();

    /// <summary>Builds a level as the game does. Returns why it is refused, or <c>null</c>.</summary>
    public string? FindRefusal(string levelText)
    {
        try
        {
            var level = new LevelModel(KernelMechanics.Plan, editor.ConveyorConfig, viewConfig);
            level.SetData(LevelData.Parse(levelText));
            level.Initialize();
            return null;
        }
        catch (Exception ex)
        {
            // Whatever stops the level here would also stop the play test, and take the unsaved work with it.
            return ex.Message;
        }
    }

    string? CheckConveyor() =>
        Level.ConveyorSegments.Count == 0 ? "To Play, you need create conveyor!"
        : !Level.ConveyorSegments.Exists(static segment => segment.IsStart) ? "To Play, you need to set start segment!"
        : null;

    string? CheckPainter()
    {
        var hidden = Level.GetHiddenColors();
        if (Level.ConveyorPainters.Count > 0 != hidden.Count > 0)
            return "ConveyorPainter or BlockHidden are not configured!";
        if (hidden.Count == 0)
            return null;
        List<int> colors = [.. Level.ConveyorPainters[0].Colors];
        if (colors.Count != hidden.Count)
            return "Count of Colors and BlockHidden do not match!";
        foreach (var color in hidden)
            if (!colors.Remove(color))
                return $"Couldn't find [{color}] <color=#{palette.GetColorByIndex(color)}>BlockColor</color> in ConveyorPainter";
        return null;
    }

    string? CheckPortals()
    {
        var ends = Level
            .ConveyorSegments.Select(editor.ConveyorConfig.ToEditorModel)
            .Where(static segment => segment.IsPortalSegment)
            .ToDictionary(static segment => segment.ID, static segment => segment.IsInputPortal);
        if (ends.Count == 0 && Level.ConveyorPortals.Count == 0)
            return null;
        if (ends.Count != 2 * ends.Values.Count(static isInput => isInput))
            return "An odd number of portals";
        if (Level.ConveyorPortals.Count == 0)
            return "The conveyor portals must be connected.";
        var visited = new HashSet<int>();
        var isValid = true;
        foreach (var portal in Level.ConveyorPortals.ToList())
        {
            int[] pair = [portal.OwnerID, portal.LinkedSegmentID];
            if (pair.All(visited.Contains))
                continue;
            if (pair.Any(visited.Contains) || !pair.All(ends.ContainsKey))
            {
                history.AddAction(new Edit(edit => edit.Remove(portal)));
                isValid = false;
                continue;
            }
            visited.UnionWith(pair);
            isValid &= ends[pair[0]] != ends[pair[1]];
        }
        return isValid ? null : "Has an invalid connection to the portal.";
    }
}
