using Engine.Graphics;
using Game.Art;

namespace Game.Shell;

/// <summary>The logo on its backdrop. It needs no services, so the window can show it while they are created.</summary>
public class SplashScreen : Element
{
    /// <summary>The logo's position, shared with the following screens so that it does not move.</summary>
    public static readonly Place LogoPlace = Place.Center(900, 300, 0, 230);

    protected SplashScreen()
    {
        Page.Add(new Picture(LogoArt.Logo(Lettering.Heavy)) { Place = LogoPlace });
        Add([new Backdrop(), Page]);
    }

    /// <summary>Holds the parts, which keep their size when the first game state brings another canvas design.</summary>
    protected PageArea Page { get; } = new();

    /// <summary>Adds the screen to the canvas, in the theme that the player last chose.</summary>
    public static Element Show(Canvas canvas, ISettings settings)
    {
        canvas.Theme = settings.GetInt(UIThemeDeviceSetting.KEY) == (int)UIThemeType.Dark ? Theme.Dark : Theme.Light;
        var screen = new SplashScreen();
        canvas.Add(screen);
        return screen;
    }

    protected override void Enabled() => Object.FindInParents<Canvas>()!.Design = CanvasDesign.Page;
}
