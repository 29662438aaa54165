/*
 * Switches the theme in the settings window, closes the game and checks that a second host on the
 * same TestDevice comes up dark.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core.UI;
using Game.Shell;
using Xunit;

namespace Game.Tests.Shell;

public class PlainSettingsTests
{
    [Fact]
    public void The_choice_of_colours_outlives_the_game()
    {
        using var device = new TestDevice();
        using (var game = new HeadlessHost(GameInstaller.Install, device))
        {
            game.Until(() => game.FindAll<CoreHUD>().Count > 0 && game.FindAll<InitialLoadingScreen>().Count == 0);
            game.Click(game.Find<SquareButton>(button => button.Sign == Sign.Pause));
            game.Step(60);
            game.Click(game.Find<Toggle>());
            Assert.Same(Theme.Dark, game.Canvas.Theme);
            game.Press(Key.Escape);
            game.Until(() => game.FindAll<WindowFrame>().Count == 0);
        }

        using var again = new HeadlessHost(GameInstaller.Install, device);
        // No frame is stepped here, so the saved theme has to be in place once the host is
        // constructed.
        Assert.Same(Theme.Dark, again.Canvas.Theme);
    }
}
