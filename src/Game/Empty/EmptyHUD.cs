using Engine.Graphics;
using Game.Art;
using Game.Settings;
using Game.Shell;

namespace Game.Empty;

/// <summary>Shows the logo and a settings button.</summary>
public sealed class EmptyHUD : HUD
{
    [Inject]
    readonly WindowManager _windows = null!;

    protected override Element Build() =>
        new Element
        {
            new Picture(LogoArt.Logo(Lettering.Heavy)) { Place = SplashScreen.LogoPlace },
            new Button("settings", () => _windows.Show(new SettingsWindowModel()))
            {
                Sign = Sign.Gear,
                Place = Place.Center(0, 0, 0, -240),
            },
        };
}
