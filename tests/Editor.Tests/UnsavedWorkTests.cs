/*
 * Checks that unsaved changes are asked about before the window closes, and that discarded changes
 * stay gone. The constructor opens level 001, so each test starts without edits. TryClose returns
 * false when a question holds the close back, and the test then answers it by clicking NO or YES.
 */
using Editor.Preview;

namespace Editor.Tests;

public sealed class UnsavedWorkTests : IDisposable
{
    readonly Designer _designer = new();

    public UnsavedWorkTests() => _designer.Open("001");

    /// <summary>
    /// Separate from the result of TryClose: a close that was allowed does not set this by itself,
    /// as the first test shows.
    /// </summary>
    bool HasQuit => _designer.Host.Device.Platform.HasQuit;

    public void Dispose() => _designer.Dispose();

    [Theory]
    [InlineData("editor")]
    [InlineData("play test")]
    [InlineData("home")]
    public void Closing_the_window_asks_about_unsaved_changes_wherever_the_designer_is(string place)
    {
        var host = _designer.Host;
        Assert.True(TryClose());
        _designer.AddContainer(7, 0);
        var edited = _designer.Text;
        if (place == "home")
            _designer.Player.GoHome();
        else if (place == "play test")
        {
            host.Click("Play");
            _designer.WaitFor<CorePreviewState>();
        }

        Assert.False(TryClose());
        _designer.WaitFor<LevelEditorState>();
        host.Step();
        host.Click("NO");
        Assert.False(HasQuit);
        Assert.Equal(edited, _designer.Text);

        // An earlier question gives way, so that its answer cannot be mistaken for this one's.
        var earlier = _designer.Get<YesNoModalWindow>().Ask("Earlier", "");
        Assert.False(TryClose());
        host.Step(2);
        // The earlier question is completed as if answered with no, so its caller is not left
        // waiting.
        Assert.True(earlier is { IsCompleted: true, Result: false });
        host.Click("YES");
        Assert.True(HasQuit);
    }

    [Fact]
    public void Changes_that_were_discarded_on_exit_do_not_come_back()
    {
        var stored = _designer.Text;
        _designer.AddContainer(7, 0);
        _designer.Host.Click("Exit");
        _designer.Host.Click("YES");
        _designer.Player.WaitForHome();
        Assert.True(TryClose());
        // Enters with default parameters, so the text compared below is whatever the editor loads
        // by itself.
        _designer.Host.Get<IGameStateGateway>().EnterEditor(new LevelEditorStateParams()).Forget();
        _designer.WaitFor<LevelEditorState>();
        Assert.Equal(stored, _designer.Text);
    }

    bool TryClose() => _designer.Host.TryClose();
}
