/*
 * Builds the menu entries through which the conveyor is edited. Some rows open a window, and the
 * others hand a command to the undo history. The rows made with MenuRow.For work on a
 * ConveyorSegmentData, while the painter and lever rows carry a When condition that reads the
 * menu's context.
 */
namespace Editor.Conveyor;

/// <summary>The rows that set up the conveyor, its segments and its lever.</summary>
sealed class ConveyorMenuRows(
    IUndoManager history,
    GridController grid,
    InfoModalWindow info,
    SetupConveyorWindow settingsWindow,
    SetupConveyorSlotsWindow slotsWindow,
    SetupConveyorPortalsWidget portalsWindow,
    ConveyorPainterFeatureWindow painterWindow
) : IMenuRows
{
    public IEnumerable<MenuRow> Rows =>
        [
            new(MenuKind.Object, 100, "Setup Level", _ => settingsWindow.Show()),
            new(MenuKind.Object, 120, "Setup Slots", _ => slotsWindow.Show()),
            new(MenuKind.Object, 130, "Setup Portals", _ => portalsWindow.Show()),
            MenuRow.For<ConveyorSegmentData>(MenuKind.Object, 200, "Set As Start", (segment, _) =>
                history.AddAction(new ActivateStartSegmentUndo(segment))
            ),
            MenuRow.For<ConveyorSegmentData>(MenuKind.Object, 210, "Reverse Direction", (segment, menu) =>
                Reverse(new(menu.Records.CreateChain(segment)))
            ),
            new(MenuKind.Object, 220, "ConveyorPainter", menu =>
                painterWindow.Show(menu.Features<ConveyorPainterData>())
            )
            {
                When = static menu => menu.Features<ConveyorPainterData>().Count > 0,
            },
            new(MenuKind.Object, 230, "Create Reverser", CreateReverser)
            {
                When = static menu => menu.Records.Level.Reverser == null,
            },
        ];

    /// <summary>
    /// The command is built for the segment's whole chain before it is tested. One segment of a
    /// type outside VALID_SEGMENTS is enough to refuse it, and then nothing enters the history.
    /// </summary>
    void Reverse(ReverseDirectionConveyorUndoAction command)
    {
        if (command.IsPossible)
            history.AddAction(command);
        else
            info.Show(
                "Reverse Direction",
                "A conveyor with forks cannot be reversed. Use Reverse Direction in Setup Level."
            );
    }

    /// <summary>
    /// Nothing here tests for an existing lever. The row's When condition keeps a second one out.
    /// </summary>
    void CreateReverser(MenuContext menu) =>
        history.AddAction(
            new Edit(edit => edit.Add(new ConveyorReverseData { Position = grid.SnapToGrid(menu.Position) }))
        );
}
