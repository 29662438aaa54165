/*
 * These tests operate the picture box tools of the level editor as a user would, by clicking
 * labels, typing into fields and dragging on the canvas, and then check the level data behind
 * them. `Upload` feeds a file through the import dialog, and `Fill` picks a color and clicks a
 * cell. Both rely on the right mode being open already: the import dialog for the first, the fill
 * tool for the second.
 */
using Editor.Preview;
using Engine.Testing;

namespace Editor.Tests;

public sealed class PictureTests : IDisposable
{
    const float Cell = PictureBoxModel.SLOT_SIZE;

    readonly Designer _designer = new();

    HeadlessHost Host => _designer.Host;
    LevelData Level => _designer.Level;

    public void Dispose() => _designer.Dispose();

    [Fact]
    public void A_picture_is_imported_filled_saved_and_played()
    {
        Host.Click("Import picture");
        Host.Click("Create Conveyor");
        _designer.Shot("import");
        Upload(Content.Find().PathOf("editor/Heart.level"));
        // The import with a conveyor brings the 49 slots of the picture but no blocks; those come
        // from the fills below.
        Assert.Equal((49, 0), (Level.PictureSlots.Count, Level.BlockColors.Count));
        Assert.True(_designer.Get<PaintBlockContext>().PictureBoxMode);

        Host.Click("Fill");
        Host.Click("Rnd");
        _designer.Type("Max", "6");
        Host.Press(Key.Enter);
        Fill(color: 0, at: new(0, 0));
        // The picture has more free slots, but the typed maximum stops one fill at 6 blocks.
        Assert.Equal(6, Level.BlockColors.Count);
        Fill(color: 0, at: new(0, -2));
        Assert.Equal(6, _designer.Get<PictureBoxEditorViewManager>().MaxBlockGroupSize);
        Fill(color: 8, at: new(4, 1));
        Fill(color: 8, at: new(-4, 1));
        // The label contains the current group size, so the click finds it only while that size is
        // still 6.
        Host.Click("Max Group: 6");
        _designer.Shot("filled");
        _designer.ClickHint("Show the finished picture");
        _designer.Shot("caps");

        // The version is left out of the comparison, so that only a change in the content counts.
        var filled = Designer.WithoutVersion(_designer.Text);
        Host.Until(_designer.Library.SaveAsLevel("Mine", "heart"));
        Assert.Equal(filled, Designer.WithoutVersion(_designer.Text));
        Host.Click("Play");
        _designer.WaitFor<CorePreviewState>();
        Host.Step(120);
        _designer.Shot("picture-play");
    }

    [Fact]
    public void Appending_keeps_the_level_and_its_meta()
    {
        _designer.Open("001");
        // An arbitrary index, set so that the test can see it survive the import.
        _designer.Get<ILevelEditorLocal>().GetLevelMeta().Index = 7;
        Host.Click("Import picture");
        Host.Click("Create Blocks");
        Host.Click("Rewrite Existing");
        Upload(Content.Find().PathOf("editor/Cottage.level"));
        Assert.Equal((81, 7), (Level.PictureSlots.Count, _designer.Get<ILevelEditorLocal>().GetLevelMeta().Index));
        Assert.NotEmpty(Level.CellBlocks);
        // Color 20 is accepted here, whereas the malformed sources below include 21 as out of
        // range.
        Assert.Contains(Level.PictureSlots, slot => slot.Color == 20);
        _designer.ClickHint("Show the finished picture");
        _designer.Shot("cottage");
    }

    /// <summary>
    /// The rows go from text that is not JSON, through a missing layout and a color out of range,
    /// to two slots at one position. Each reason is a fragment that the message must contain.
    /// </summary>
    [Theory]
    [InlineData("<html>", "Unexpected character")]
    [InlineData("""{"data": {}}""", "data.Layout")]
    [InlineData("""{"data": {"Layout": [{"Position": "0;0", "Color": 21}]}}""", "index: 21")]
    [InlineData("""{"data": {"Layout": [{"Position": "2;3"}, {"Position": "2;3"}]}}""", "2;3")]
    public void A_malformed_source_is_refused(string source, string reason)
    {
        _designer.Open("001");
        // The text of a real level is kept, to prove that a refused import leaves the open level
        // untouched.
        var open = _designer.Text;
        var file = Path.Combine(Host.Device.Platform.DataFolder, "bad.level");
        File.WriteAllText(file, source);
        Host.Click("Import picture");
        Upload(file);
        Assert.Equal("Can't Load Level", _designer.Info!.Title);
        Assert.Contains(reason, _designer.Dismiss());
        Assert.Equal(open, _designer.Text);
    }

    [Fact]
    public void Cells_are_painted_with_or_without_blocks_and_the_box_is_dragged_with_the_middle_button()
    {
        _designer.Click(default, MouseButton.Right);
        Host.Click("Create Picture Box");
        _designer.Click(default, MouseButton.Right);
        Host.Click("Edit Picture Box");
        _designer.Click(new(Cell, 0));
        Assert.Single(Level.PictureSlots);
        _designer.Drag(new(Cell, 0), new(4 * Cell, 0));
        // With Control, slots are placed without blocks. This stroke spans the five cells from 0
        // to 4, which accounts for 10 slots against 5 blocks.
        _designer.Drag(new(0, Cell), new(4 * Cell, Cell), modifiers: KeyModifiers.Control);
        Assert.Equal((10, 5), (Level.PictureSlots.Count, Level.BlockColors.Count));
        _designer.Shot("picture-cells");
        // The right button erases the last column in both rows, so the width shrinks from 5 to 4
        // and the height stays 2.
        _designer.Drag(new(4 * Cell, 0), new(4 * Cell, Cell), MouseButton.Right);
        Assert.Equal(new(4, 2), _designer.Get<PictureBoxEditorViewManager>().Size);

        Host.Press(Key.D5);
        _designer.Drag(default, new(2, 1), MouseButton.Middle);
        Assert.Equal(new(2, 1), Level.PictureBoxes[0].Position);
        _designer.Click(new(2, 1), MouseButton.Right);
        Host.Click("Delete Picture Box");
        // Deleting the box that is being edited must also leave the picture mode.
        Assert.False(_designer.Get<PaintBlockContext>().PictureBoxMode);
    }

    [Fact]
    public void Clearing_blocks_empties_the_picture_that_was_edited_last()
    {
        var place = new Vector2(4, 0);
        _designer.Menu(default, "Create Picture Box");
        _designer.Menu(place, "Create Picture Box");
        _designer.Menu(place, "Edit Picture Box");
        Host.Click("Fill");
        Host.Click("Clear blocks");
        var left = Assert.Single(Level.BlockColors);
        // A block names its slot as owner and the slot names its box, so two steps show that the
        // remaining block belongs to the first box.
        Assert.Equal(Level.PictureBoxes[0].ID, Level.PictureSlots.Single(slot => slot.ID == left.OwnerID).OwnerId);
        // Clicking the first box makes it the one edited last, so the same button now empties that
        // one.
        _designer.Click(default);
        Host.Click("Clear blocks");
        Assert.Empty(Level.BlockColors);
    }

    void Upload(string path)
    {
        Host.Click("Upload Level");
        _designer.Type("Path", path);
        Host.Click("Read File");
    }

    void Fill(int color, Vector2 at)
    {
        // The color has to be selected before the click, which paints with the current one. `at`
        // counts cells, not world units.
        _designer.Get<PaletteBar>().SelectColor(color);
        _designer.Click(at * Cell);
    }
}
