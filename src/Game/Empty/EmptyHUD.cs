using Engine.Graphics;
using Game.Art;
using Game.Shell;

namespace Game.Empty;

/// <summary>The name of the game and the way to the settings.</summary>
public sealed class EmptyHUD : Element, IHUD
{
    [Inject] readonly PlainSettings _settings = null!;

    public EmptyHUD()
    {
        Add(new Picture(LogoArt.Logo(Lettering.Heavy)) { Place = InitialLoadingScreen.LogoPlace });
        Add(new Button("settings", () => _settings.Open().Forget()) { Sign = Sign.Gear, Place = Place.Centre(0, 0, 0, -240) });
    }

    public Task Show() => Task.CompletedTask;
    public Task Hide() => Task.CompletedTask;
}
