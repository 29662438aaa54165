using Engine.Graphics;

namespace Game.Shell;

/// <summary>The choice of colours, until there are real settings.</summary>
public sealed class PlainSettings(Canvas canvas, ISettings settings) : IInitialize
{
    const string DarkKey = "Theme.IsDark";

    public bool IsDark
    {
        get => canvas.Theme.IsDark;
        set
        {
            canvas.Theme = value ? Theme.Dark : Theme.Light;
            settings.Set(DarkKey, value ? 1 : 0);
        }
    }

    public void Initialize() => IsDark = settings.GetInt(DarkKey) != 0;
}

public sealed class PlainSettingsModel : WindowModel;

public sealed class PlainSettingsWindow : Window<PlainSettingsModel>
{
    [Inject] readonly PlainSettings _settings = null!;

    protected override WindowFrame Build() => new("settings")
    {
        new Card
        {
            new SignPicture(Sign.Moon),
            new Label("settings.dark", TextKind.Value) { Side = Side.Start, Grow = 1 },
            new Toggle(isOn => _settings.IsDark = isOn) { IsOn = _settings.IsDark },
        },
    };
}
