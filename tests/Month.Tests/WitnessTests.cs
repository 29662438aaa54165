/*
 * Binds a `Witness` into a player's game and checks what it writes to the `Diary`: complaints of
 * events that open late, and the windows announced at each return home. Both tests drive the game
 * through its host and call the witness directly at the moment that matters.
 */
using Engine.Testing;
using Game.Home;
using Game.Testing;
using Xunit;

namespace Month.Tests;

public class WitnessTests
{
    [Theory]
    [InlineData(20, false)]
    [InlineData(60, true)]
    public void Only_an_event_whose_level_was_reached_can_be_late(int level, bool isLate)
    {
        // Bingo and Cascades run.
        using var device = new TestDevice();
        // The clock is moved before the player is created, so that the game already starts on the
        // later day.
        device.Clock.UtcNow = device.Clock.UtcNow.AddDays(11);
        var diary = new Diary();
        using var player = Player.AtHome(level, project => project.Bind(new Witness(diary, project)).Eager(), device);
        // The first look must stay silent at both levels. An event that is still closed at the
        // second look counts as late, at level 60 but not at level 20.
        player.Host.Get<Witness>().LookForDelays();
        Assert.Empty(diary.Complaints);
        player.Host.Get<Witness>().LookForDelays();
        Assert.Equal(isLate, diary.Complaints.Exists(complaint => complaint.Contains("has not opened")));
    }

    [Fact]
    public void Windows_of_a_level_do_not_belong_to_the_return_home_before_it()
    {
        var diary = new Diary();
        using var player = Player.AtHome(more: project => project.Bind(new Witness(diary, project)).Eager());
        Show(AlertWindowModel.NoConnection());
        player.Get<ICoreRunner>().Play("a window");
        player.WaitForLevel();
        // This window is shown during the level, so the second homecoming must list nothing, while
        // the first keeps the alert that was shown at home.
        Show(new PromptWindowModel("nointernet.header"));
        player.GoHome();
        player.Host.Get<Witness>().Arrive();

        Assert.Equal(
            [
                ["AlertWindow"],
                [],
            ],
            diary.Homecomings.Select(home => home.Announcements)
        );

        void Show(WindowModel window)
        {
            // Waiting for both completions makes sure that the window is fully open before Escape
            // and gone before the player moves on. Otherwise it could reach into the next stage of
            // the test.
            player.Host.Get<WindowManager>().Show(window);
            player.Host.Until(() => window.ShowCompletion.IsDone);
            player.Host.Press(Key.Escape);
            player.Host.Until(() => window.HideCompletion.IsDone);
        }
    }
}
