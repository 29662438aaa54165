/*
 * Shows the consent question that the game asks at start-up, then five service windows one after
 * another. Windows is the shared list: Build makes a button of each entry for a person, and Play
 * goes through the same entries in order. Both open them with Show, which needs the container that
 * Build stores in _services, so Build has to run first.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Saves;
using Game.Services.Consent;
using Game.Services.Deeplinks;
using Game.Services.Update;

namespace Scenes;

public sealed class AppServicesTestScene : TestScene
{
    const string Website = "https://loopline.example";

    DependencyContainer _services = null!;

    public override string About => "the consent question at start-up, then link, update and save failure windows";

    (string Name, Func<WindowModel> Create)[] Windows =>
        [
            ("link", () => new InAppEventWindowModel(null, null)),
            ("soft", () => new HardSoftUpdateModel(false, "update.soft.text", UpdateReward)),
            ("full", SaveFailureAlert.CreateModel),
            ("consent", () => new GDPRWindowModel(new())),
            ("hard", () => new HardSoftUpdateModel(true, "update.hard.text", UpdateReward)),
        ];

    /// <summary>
    /// Read when an update window is created, because the lambdas in Windows put it off. Before
    /// Build it would fail on the null _services.
    /// </summary>
    Reward UpdateReward => _services.Get<HardSoftUpdateSettings>().Config.Reward;

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        // Follows the installation, so that ServerConfig is looked up in a container that is
        // already filled.
        services.Get<ServerConfig>().SetAddress(GDPRManager.Website, Website);
    }

    public override void Build(DependencyContainer services)
    {
        _services = services;
        var buttons = new Column { Place = Place.Bottom(0, 40), Sorting = UISortingLayer.HUDForeground };
        // Five windows in chunks of three give two rows: link, soft and full, then consent and
        // hard.
        foreach (var row in Windows.Chunk(3))
            buttons.Add(
                new Row
                {
                    row.Select(
                            Element (window) =>
                                new Button(TextKey.Literal(window.Name), () => Show(window.Create()), Theme.Steel)
                        )
                        .ToArray(),
                }
            );
        buttons.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(buttons);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("-start");
        // Answers the start-up question, before the loop waits for the game to leave InitState.
        host.Click("customgdpr.btn");
        foreach (var (name, create) in Windows)
        {
            host.Until(() =>
                host.Get<IGameStateHolder>().CurrState != typeof(InitState)
                && !host.Get<IGameStateManager>().IsSwitching
            );
            // The style is set before the window is created and stays until the next change. The
            // first three windows thus keep the starting style, consent is dark and Arabic, and
            // hard is dark and German.
            if (name == "consent")
                Restyle(Theme.Dark, Locale.AR);
            if (name == "hard")
                Restyle(Theme.Dark, Locale.DE);
            var model = Show(create());
            host.Step(60);
            shoot($"-{name}");
            // Takes the window away by code, so that it does not stand behind the next one in its
            // picture.
            model.Destroy();
        }

        void Restyle(Theme theme, Locale locale)
        {
            host.Canvas.Theme = theme;
            host.Get<ILocalizationManager>().SetNewLocale(locale);
        }
    }

    WindowModel Show(WindowModel model) => _services.Get<WindowManager>().Show(model);
}
