/*
 * Drives the settings window through its own controls and checks that theme, language and both
 * audio switches take effect and are still there in a second game. Both hosts share one
 * TestDevice, which carries the saved values; the first host is disposed before the second starts.
 * Check runs once per host, so the same four values are expected before and after.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core.UI;
using Game.Shell;
using Xunit;

namespace Game.Tests.Settings;

public class SettingsTests
{
    [Fact]
    public void Language_sound_and_theme_settings_apply_at_once_and_persist()
    {
        using var device = new TestDevice();
        using (var game = new HeadlessHost(GameInstaller.Install, device))
        {
            game.Until(() => game.FindAll<CoreHUD>().Count > 0 && game.FindAll<InitialLoadingScreen>().Count == 0);
            game.Click(game.Find<SquareButton>(button => button.Sign == Sign.Pause));
            game.Step(60);
            // One click flips each toggle from its default, which gives the dark theme and turns
            // music and sound off.
            foreach (var toggle in game.FindAll<Toggle>())
                game.Click(toggle);
            game.Click("settings.language");
            game.Step(60);
            game.Click("Deutsch");
            game.Until(() => game.FindAll<Label>().Exists(label => label.Words == "Einstellungen"));
            game.Step(20);
            // The first Escape leaves the language choice, the second closes the settings.
            game.Press(Key.Escape);
            game.Step(60);
            game.Press(Key.Escape);
            game.Until(() => game.FindAll<WindowFrame>().Count == 0);
            Check(game);
        }

        using var again = new HeadlessHost(GameInstaller.Install, device);
        again.Until(() => again.FindAll<CoreHUD>().Count > 0);
        Check(again);

        static void Check(HeadlessHost game)
        {
            var audio = game.Get<IAudioManager>();
            Assert.Equal(
                (Theme.Dark, "de", false, false),
                (game.Canvas.Theme, game.Canvas.Language, audio.Music, audio.Sound)
            );
        }
    }
}
