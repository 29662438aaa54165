using Engine.Graphics;

namespace Game.Shell;

/// <summary>The choice of colours, until there is a settings window.</summary>
public sealed class PlainSettings(Canvas canvas, ISettings settings, Input input) : IInitialize
{
    const string DarkKey = "Theme.IsDark";

    public void Initialize() => UseTheme(settings.GetInt(DarkKey) != 0);

    public async Task Open()
    {
        var closed = new Completion();
        var window = new WindowFrame("settings")
        {
            new Card
            {
                new SignPicture(Sign.Moon),
                new Label("settings.dark", TextKind.Value) { Side = Side.Start, Grow = 1 },
                new Toggle(UseTheme) { IsOn = canvas.Theme.IsDark },
            },
        };
        window.Close.Clicked = () => closed.TrySet();
        canvas.Add(window);
        using (input.OnBack(() => closed.TrySet()))
        {
            await window.Pop();
            await closed;
        }
        await window.Fold();
        window.Object.Destroy();
    }

    void UseTheme(bool isDark)
    {
        canvas.Theme = isDark ? Theme.Dark : Theme.Light;
        settings.Set(DarkKey, isDark ? 1 : 0);
    }
}
