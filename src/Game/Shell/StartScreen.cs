using Engine.Graphics;
using Game.Art;
using SkiaSharp;

namespace Game.Shell;

/// <summary>The name of the game and the choice of theme, until there is more to start with.</summary>
sealed class StartScreen : IInitialize
{
    const string DarkKey = "Theme.IsDark";

    [Inject] readonly Canvas _canvas = null!;
    [Inject] readonly Content _content = null!;
    [Inject] readonly Input _input = null!;
    [Inject] readonly ISettings _settings = null!;

    public void Initialize()
    {
        UseTheme(_settings.GetInt(DarkKey) != 0);
        var face = SKTypeface.FromFile(_content.PathOf("fonts/MPLUSRounded1c_800ExtraBold.ttf"));
        var middle = new Column
        {
            new Picture(LogoArt.Logo(face)),
            new Button("Settings", () => OpenSettings().Forget()) { Sign = Sign.Gear },
        };
        (middle.Place, middle.Gap) = (Place.Centre(), 160);
        _canvas.Add(new Backdrop());
        _canvas.Add(middle);
    }

    async Task OpenSettings()
    {
        var closed = new Completion();
        var window = new WindowFrame("Settings")
        {
            new Card
            {
                new SignPicture(Sign.Moon),
                new Label("Dark colours", TextKind.Value) { Side = Side.Start, Grow = 1 },
                new Toggle(UseTheme) { IsOn = _canvas.Theme.IsDark },
            },
        };
        window.Close.Clicked = () => closed.TrySet();
        _canvas.Add(window);
        using (_input.OnBack(() => closed.TrySet()))
        {
            await window.Pop();
            await closed;
        }
        await window.Fold();
        window.Object.Destroy();
    }

    void UseTheme(bool isDark)
    {
        _canvas.Theme = isDark ? Theme.Dark : Theme.Light;
        _settings.Set(DarkKey, isDark ? 1 : 0);
    }
}
