using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

public sealed class LanguagesTestScene : TestScene
{
    public override string About =>
        "all languages: clicking one changes every text, the number format and the reading direction";

    LocalizationManager _texts = null!;

    public override void Install(DependencyContainer services)
    {
        CommonInstaller.Install(services);
        SetupInstaller.Install(services);
        LocalizationInstaller.Install(services);
    }

    public override void Build(DependencyContainer services)
    {
        _texts = services.Get<LocalizationManager>();
        _texts.Setup().Forget();

        var languages = new Grid
        {
            Columns = 2,
            Cell = new(400, 96),
            Gap = new(20, 12),
        };
        foreach (var data in services.Get<LocalizationCatalog>().Configs[0].Localizations)
            languages.Add(new LanguagePanelView(new(data, _texts.SetNewLocale)));
        var level = new Label(TextKind.Heading);
        level.Set("core.main.gameplay.level", 12);
        var coins = new Label(TextKind.Value);
        coins.SetLiteral("{0:N1}", 1234567.5);

        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(
            new WindowFrame("settings.language")
            {
                languages,
                new Card
                {
                    new SignPicture(Sign.Music),
                    new Label("settings.music", TextKind.Value) { Side = Side.Start, Grow = 1 },
                    new Toggle { IsOn = true },
                },
                level,
                coins,
                new Label("loading.hint.emblem"),
                new Label("nointernet.text"),
                new Wrap
                {
                    new Button("state.trouble.retry"),
                    new Button("quit.btn.yes", null, Theme.Stop) { Sign = Sign.Home },
                },
            }
        );
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        foreach (var locale in Enum.GetValues<Locale>())
        {
            host.Step(2);
            host.Click($"settings.language_{locale.Code()}");
            host.Until(() => _texts.Locale == locale);
            host.FindAll<LanguagePanelView>().ForEach(language => language.UpdateNewChoosedLanguage(locale));
            host.Step(20);
            shoot($"-{locale.Code()}");
        }
        if (host.Lines.Find(line => line.Contains("no localization")) is { } missing)
            throw new InvalidOperationException(missing);
    }
}
