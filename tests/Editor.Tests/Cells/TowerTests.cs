/*
 * Each test starts with level "001" open, a new tower at `Origin` and the tower's edit mode
 * active, all prepared by the constructor. The tests then paint slots, layers and offsets, either
 * with the mouse or directly through `Tool`, and compare the level data or its text. `At` turns
 * cell coordinates relative to the tower into canvas positions.
 */
using Editor.Preview;
using Engine.Testing;

namespace Editor.Tests;

public sealed class TowerTests : IDisposable
{
    const float Cell = LevelModel.BLOCK_OFFSET;
    static readonly Vector2 Origin = new(7, 0);

    readonly Designer _designer = new();

    public TowerTests()
    {
        _designer.Open("001");
        // The order is fixed: the "Edit Tower" row is clicked in the menu opened over the tower
        // that the first pass created.
        foreach (var row in new[] { "Create Tower", "Edit Tower" })
        {
            _designer.Click(Origin, MouseButton.Right);
            Host.Click(row);
        }
    }

    HeadlessHost Host => _designer.Host;
    LevelData Level => _designer.Level;
    PaintTowerController Tool => _designer.Get<PaintTowerController>();

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void A_tower_of_two_layers_with_an_offset_is_built_and_played()
    {
        _designer.Drag(At(0, 0), At(2, 0));
        _designer.Drag(At(0, 1), At(2, 1));
        _designer.ClickHint("Add a layer");
        // The last button belongs to the layer just added. Its centre is computed, because the
        // menu needs a right click at a position.
        var (min, max) = Host.FindAll<LayerButton>()[^1].ViewBox;
        Host.Click((min + max) / 2, MouseButton.Right);
        Host.Click("Add Offset");
        _designer.Get<PaletteBar>().SelectColor(1);
        _designer.Drag(At(0.5f, 0.7f), At(1.5f, 0.7f));
        _designer.Shot("tower");

        var saved = _designer.Get<ILevelEditorLocal>().GetLevelData().TowerSlots;
        // Two strokes over three cells give six slots on layer 0, and the shorter stroke from 0.5
        // to 1.5 gives two on layer 1.
        Assert.Equal([0, 0, 0, 0, 0, 0, 1, 1], saved.Select(slot => slot.Layer));
        Host.Click("Done");
        _designer.Drag(Origin, Origin - new Vector2(2, 0));
        // The tower started at x = 7 and was dragged by -2.
        Assert.Equal(new(5, 0), Level.Towers[0].Position);
        Host.Click("Play");
        _designer.WaitFor<CorePreviewState>();
        Host.Step(120);
        _designer.Shot("tower-play");
    }

    [Fact]
    public void A_tower_is_dragged_in_the_curtains_mode_without_placing_one()
    {
        _designer.Drag(At(0, 0), At(2, 0));
        Host.Click("Done");
        _designer.Take(Key.D7);
        _designer.Drag(Origin, Origin - new Vector2(2, 0));
        Assert.Equal(new(5, 0), Level.Towers[0].Position);
        // A drag that starts on the tower moves it and places no curtain, while the plain click
        // below does place one.
        Assert.Empty(Level.Curtains);
        _designer.Click(Level.Towers[0].Position);
        Assert.Single(Level.Curtains);
    }

    [Fact]
    public void Sorting_moves_each_offset_with_its_layer()
    {
        Tool.AddNewLayer();
        Tool.AddNewLayer();
        Tool.SetLayerOffset(2, true);
        _designer.Dab(At(2.5f, 1));
        // Removing the middle one leaves layers 0 and 2, with the offset on 2. Sorting closes the
        // gap, so the slots and the offset must both move to 1.
        Tool.RemoveTowerLayerUndo(1);
        Tool.SortLayers();
        Assert.Equal([0, 1], Level.TowerSlots.Select(slot => slot.Layer));
        Assert.Equal(1, Assert.Single(Level.Towers[0].LayersOffsets).LayerIndex);
    }

    [Fact]
    public void Undo_reaches_the_tower_after_its_mode_was_left_and_entered_again()
    {
        Tool.AddNewLayer();
        _designer.Dab(At(2, 0.2f));
        var built = _designer.Text;
        Tool.RemoveTowerLayerUndo(1);
        // Entering the mode again rebuilds the tool's state, and the older removal still has to be
        // undone into that new state. Therefore both the text and `LayersState` are checked.
        Tool.Edit(Level.Towers[0]);
        _designer.History.Undo();
        Assert.Equal(built, _designer.Text);
        Assert.Equal([0, 1], Tool.LayersState.Keys);
    }

    [Fact]
    public void Removing_a_hidden_block_takes_its_color_from_the_painter()
    {
        // The painter is added to an existing conveyor segment. It lists the colors of hidden
        // blocks, so it has to follow each change to them.
        _designer.History.AddAction(
            new Edit(edit => edit.Add(new ConveyorPainterData { OwnerID = Level.ConveyorSegments[1].ID }))
        );
        _designer.Get<PaintBlockContext>().Mechanic = LevelObjectType.BlockHidden;
        _designer.Dab(Origin);
        Assert.Equal([0], Level.ConveyorPainters[0].Colors);
        _designer.Dab(Origin, MouseButton.Right);
        Assert.Empty(Level.ConveyorPainters[0].Colors);
        _designer.History.Undo();
        Assert.Equal([0], Level.ConveyorPainters[0].Colors);
    }

    [Fact]
    public void A_press_on_a_bomb_opens_its_window_and_paints_nothing()
    {
        _designer.Get<PaintBlockContext>().Mechanic = LevelObjectType.BombColor;
        _designer.Dab(Origin);
        // Taken after the bomb is placed: the stroke that starts on it opens the window and must
        // leave this text as it is.
        var armed = _designer.Text;
        _designer.Drag(Origin, At(2, 0));
        Assert.True(_designer.Get<BombColorFeatureWindow>().IsVisible);
        Assert.Equal(armed, _designer.Text);
    }

    /// <summary>
    /// At(2, 0), for example, is two block widths to the right of `Origin`.
    /// </summary>
    static Vector2 At(float x, float y) => Origin + new Vector2(x, y) * Cell;
}
