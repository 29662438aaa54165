/*
 * Follows one level through a complete session: open, edit, undo, redo, play, save under a new
 * name and restart. Both designers share one test device, so what the first one saves is what the
 * second one starts with. The first must be disposed before the second is created.
 */
using Editor.Preview;

namespace Editor.Tests;

public class EditingTests
{
    [Fact]
    public void A_level_is_opened_changed_played_and_saved_under_a_new_name()
    {
        using var device = new Engine.Testing.TestDevice();
        // Declared outside the block because it is compared again after the restart.
        string edited;
        using (var designer = new Designer(device: device))
        {
            var host = designer.Host;
            host.Click("Open");
            host.Click("Load Level");
            // Nothing has been chosen yet, so loading is refused.
            Assert.Equal("The selected parameters are invalid!", designer.Dismiss());
            designer.Choose("Groups", LevelFilesApiV1.ShippedGroup);
            designer.Type("Search", "008");
            designer.Shot("open");
            host.Click("Load Level");
            var loaded = designer.Text;
            host.Wheel(designer.PointOf(default), 1, KeyModifiers.Shift);
            // Gives the camera time to settle before its height is measured.
            host.Step(60);
            Assert.Equal(5.5f, designer.Get<EditorViewManager>().Camera.HalfHeight, 0.01f);

            host.Press(Key.D5);
            // The box spans the whole level, so the selection must count as many objects as there
            // are containers.
            designer.Drag(new(-7, 5.2f), new(7, -5.2f), modifiers: KeyModifiers.Alt);
            Assert.Equal(designer.Level.CellBlocks.Count, designer.Get<SelectObjectsContext>().Count);
            host.Click("3x2");
            designer.Click(new(8, 1));
            designer.Drag(new(8.6f, 1), new(8, 2), MouseButton.Right);
            var added = designer.Level.CellBlocks[^1];
            // The click placed the container and the drag with the right button turned it by 90.
            Assert.Equal((new(8, 1, -7), 90), (added.Position, added.Rotation));
            designer.Click(new(8.2f, 1), MouseButton.Right);
            designer.Shot("edit", 1920, 1080);
            designer.Shot("edit-small", 1280, 720);
            host.Press(Key.Escape);
            edited = designer.Text;

            // One undo by key and one by button take back the turn and the placement. That also
            // clears the unsaved mark, and the two redos restore both.
            host.Press(Key.Z, KeyModifiers.Alt);
            designer.ClickHint("Undo (Alt+Z)");
            Assert.Equal(loaded, designer.Text);
            Assert.False(designer.Get<ILevelEditorLocal>().HasUnsavedChanges);
            host.Press(Key.Y, KeyModifiers.Alt);
            host.Press(Key.Y, KeyModifiers.Alt);

            // Counted before playing, because a preview must not change the player's lives.
            var lives = host.Get<ItemManager>().CountOf(Game.Items.GameItems.Lives);
            host.Click("Play");
            designer.WaitFor<CorePreviewState>();
            host.Step(60);
            designer.Shot("play");
            designer.Get<IGameplayWinLoseManager>().Win("test").Forget();
            host.Step(60);
            designer.Shot("played");
            host.Click("Editor");
            designer.WaitFor<LevelEditorState>();
            Assert.Equal(edited, designer.Text);
            Assert.Equal(lives, host.Get<ItemManager>().CountOf(Game.Items.GameItems.Lives));

            // The edits that came back are still unsaved.
            host.Click("New");
            // Declines the prompt, so the edits are still there to be saved.
            host.Click("NO");
            host.Click("Save as");
            designer.ClickHint("New Group Name");
            designer.Type("New Group Name", "Mine");
            designer.Type("New Level Name", "first");
            designer.Shot("save-as");
            host.Click("Save");
            Assert.Null(designer.Info);
        }
        using var restarted = new Designer(device: device);
        Assert.Equal("first|Mine 1", restarted.Library.CurrentLevel!.Label);
        // The text before the first comma is left out of the comparison.
        Assert.Equal(Designer.WithoutVersion(edited), Designer.WithoutVersion(restarted.Text));
    }
}
