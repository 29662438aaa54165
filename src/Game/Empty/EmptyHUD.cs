using Engine.Graphics;
using Game.Art;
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
            new Picture(LogoArt.Logo(Lettering.Heavy)) { Place = InitialLoadingScreen.LogoPlace },
            new Button("settings", () => _windows.Show(new PlainSettingsModel()))
            {
                Sign = Sign.Gear,
                Place = Place.Center(0, 0, 0, -240),
            },
        };
}
