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
