using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Kit;

public sealed class SettingsTestScene : TestScene
{
    public override string About => "a settings window: rows, sliders, toggles; Help cycles through five languages";

    Canvas _canvas = null!;

    public override void Build(DependencyContainer services)
    {
        _canvas = services.Get<Canvas>();
        DemoTexts.SetLanguage(_canvas, "en");
        var player = new Label(TextKind.Small);
        player.Set("player", "4F7K-2209");
        _canvas.Add(new Backdrop());
        _canvas.Add(
            new WindowFrame("settings")
            {
                new Card
                {
                    new SignPicture(Sign.Music),
                    Heading("music"),
                    new Slider { Value = 0.7f },
                },
                new Card
                {
                    new SignPicture(Sign.Sound),
                    Heading("sound"),
                    new Slider { Value = 0.45f },
                },
                new Card
                {
                    new SignPicture(Sign.Moon),
                    Heading("dark"),
                    new Toggle(isOn => _canvas.Theme = isOn ? Theme.Dark : Theme.Light),
                },
                new Card
                {
                    new SignPicture(Sign.Globe),
                    Heading("language"),
                    new Label("own") { Side = Side.End },
                    new SignPicture(Sign.Next, 48) { IsQuiet = true },
                },
                new Wrap
                {
                    new Button("help", () => DemoTexts.NextLanguage(_canvas), Theme.Brand) { Sign = Sign.Help },
                    new Button("leave", null, Theme.Stop) { Sign = Sign.Home },
                },
                player,
            }
        );
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        foreach (var theme in (Theme[])[Theme.Light, Theme.Dark])
        foreach (var language in DemoTexts.Languages)
        {
            _canvas.Theme = theme;
            DemoTexts.SetLanguage(_canvas, language);
            host.Step(2);
            shoot($"-{language}-{theme.Name}");
        }
    }

    static Label Heading(string key) => new(key, TextKind.Value) { Side = Side.Start, Grow = 1 };
}
