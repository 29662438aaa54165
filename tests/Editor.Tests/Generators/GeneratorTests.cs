using Editor.Preview;

namespace Editor.Tests.Generators;

public sealed class GeneratorTests : IDisposable
{
    readonly Designer _designer = new();

    LevelData Level => _designer.Level;

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void A_generator_queues_its_containers_in_reading_order_and_releases_the_first()
    {
        var host = _designer.Host;
        _designer.Open("001");
        Place("GNR", new(6, 0));
        var generator = Level.Generators[0];
        _designer.Menu(new(6, 0), "Generator Directions");
        host.Click("Top");
        _designer.Shot("directions");
        _designer.Undoably(() => host.Click("Apply"));

        _designer.Menu(new(6, 0), "Generator Mode");
        Assert.False(_designer.History.UndoAvailable);
        foreach (var place in (Vector2[])[new(-8, 0), new(-6, 0), new(-8, 2), new(-6, 2)])
            _designer.Undoably(() => _designer.Click(place));
        var placed = Level.CellBlocks[^4..];
        Assert.Equal([3, 4, 1, 2], placed.Select(Label));
        _designer.Undoably(() =>
            _designer.Drag(_designer.Cell(placed[1]), _designer.Cell(placed[1]) + new Vector2(0, 4))
        );
        _designer.Undoably(() => _designer.Click(_designer.Cell(placed[2]), MouseButton.Right));
        Assert.Equal([placed[1].ID, placed[3].ID, placed[0].ID], generator.Containers);
        host.Click("Generator Mode");
        Assert.Equal(12, _designer.Get<LevelStatisticsPanel>().Items[0].Slots);
        _designer.Shot("generator");

        _designer.Take(Key.D4);
        _designer.Dab(_designer.Cell(Level.CellBlocks[0]), MouseButton.Right);
        Assert.Equal(Level.CellSlots.Count, Level.BlockColors.Count);
        host.Click("Close generator");
        Assert.False(_designer.History.UndoAvailable);
        Assert.Null(Label(placed[0]));

        host.Click("Play");
        _designer.WaitFor<CorePreviewState>();
        host.Until(() =>
            _designer.Player.Level.TryGetObject<ContainerModel>(placed[1].ID, out var first) && !first.IsGenerator
        );

        int? Label(ContainerData container) =>
            _designer.Get<EditorViewManager>().FindView<ContainerEditorView>(container.ID)?.Label;
    }

    [Fact]
    public void A_figure_generator_is_painted_unfolded_and_keeps_its_cells_when_resized()
    {
        _designer.History.AddAction(new CreateConveyorSegmentUndo(new(0, -4)));
        _designer.History.AddAction(new CreateConveyorPainterTypeUndo(Level.ConveyorSegments[0]));
        Place("Fig GNR", new(2, 0));
        var generator = Level.FigureGenerators[0];
        _designer.Host.Wheel(_designer.PointOf(default), 1, KeyModifiers.Shift);
        _designer.Host.Step(60);
        var view = _designer.Get<EditorCameraController>().View;
        _designer.Menu(new(2, 0), "FigGen Unfold");
        _designer.Host.Step(30);
        Assert.NotEqual(view, _designer.Get<EditorCameraController>().View);
        foreach (var mechanic in (Key[])[Key.None, Key.H])
        {
            _designer.Take(Key.D4, mechanic);
            _designer.Drag(_designer.Cell(generator, 6), _designer.Cell(generator, 7));
        }
        _designer.Shot("unfolded");
        Assert.Equal(2, Level.ConveyorPainters[0].Colors.Count);
        _designer.Host.Click("Close generator");
        _designer.Host.Step(30);
        Assert.Equal(view, _designer.Get<EditorCameraController>().View);

        _designer.Take(Key.None);
        _designer.Menu(new(2, 0), "FigGen Size");
        _designer.Type("Deep", "3");
        _designer.Type("Height", "3");
        _designer.Undoably(() => _designer.Host.Click("Apply"));
        Assert.Equal(Level.SlotsOf(generator)[5].ID, Assert.Single(Level.BlockHidden).OwnerID);
        Assert.Single(Level.ConveyorPainters[0].Colors);
    }

    void Place(string button, Vector2 place)
    {
        _designer.Take(Key.D5);
        _designer.Host.Click(button);
        _designer.Undoably(() => _designer.Click(place));
        _designer.Take(Key.None);
    }
}
