using Editor.Preview;
using Game.Lives;

namespace Editor.Tests;

public class PlayTestTests
{
    public static TheoryData<string, Func<IGameplayWinLoseManager, Task>> Endings =>
        new()
        {
            { "a loss", ending => ending.Lose("test") },
            { "an exit", ending => ending.Exit("test") },
            { "a restart", ending => ending.Retry("test") },
        };

    [Fact]
    public void The_editor_comes_back_with_what_is_unfinished_and_with_its_view()
    {
        using var designer = new Designer();
        var host = designer.Host;
        designer.Open("008");
        designer.Take(Key.D7);
        designer.Click(new(8, 1));
        designer.History.AddAction(new Edit(edit => edit.Add(new ContainerData { Size = new(2, 2) })));
        designer.History.AddAction(new Edit(edit => edit.Add(new TowerData { Position = new(8, 4) })));
        host.Wheel(designer.PointOf(new(5, 2)), 1, KeyModifiers.Shift);
        host.Step(60);
        host.Press(Key.A);
        designer.Shot("unfinished");
        var (edited, view) = (designer.Snapshot(), designer.Get<EditorCameraController>().View);

        host.Click("Play");
        designer.WaitFor<CorePreviewState>();
        Assert.Empty(designer.Get<LevelModel>().LevelData.Curtains);
        host.Click(host.Find<SquareButton>(static button => button.Sign == Sign.Pause));
        designer.WaitFor<LevelEditorState>();
        Assert.Equal(edited, designer.Snapshot());
        Assert.Equal(view, designer.Get<EditorCameraController>().View);
        Assert.True(designer.Get<ILevelEditorLocal>().HasUnsavedChanges);
        Assert.False(designer.History.UndoAvailable);
    }

    [Theory]
    [MemberData(nameof(Endings), DisableDiscoveryEnumeration = true)]
    public void Every_ending_offers_another_try_and_the_pause_button_leads_back(
        string _,
        Func<IGameplayWinLoseManager, Task> end
    )
    {
        using var designer = new Designer();
        Assert.False(designer.Get<LivesManager>().HasTransientLives());
        designer.Open("008");
        designer.Host.Click("Play");
        designer.WaitFor<CorePreviewState>();
        designer.Host.Step(60);
        end(designer.Get<IGameplayWinLoseManager>()).Forget();
        designer.Host.Click("Play again");
        designer.Host.Until(() => designer.Host.Get<IGameStateManager>().IsSwitching);
        designer.WaitFor<CorePreviewState>();
        designer.Host.Click(designer.Host.Find<SquareButton>(button => button.Sign == Sign.Pause));
        designer.WaitFor<LevelEditorState>();
    }
}
