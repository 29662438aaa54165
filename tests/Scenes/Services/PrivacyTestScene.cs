/*
 * Shows the privacy policy window in three combinations of theme and language. Build adds one
 * button for each variant, and Play clicks those buttons by name once the game has reached
 * CoreState. Each window is accepted and gone before the next is opened.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Services.PrivacyPolicy;

namespace Scenes;

public sealed class PrivacyTestScene : TestScene
{
    public override string About => "the window that announces an updated privacy policy, with and without links";

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services)
    {
        var buttons = new Wrap { Place = Place.Bottom(0, 260) };
        foreach (var (name, url) in ((string, string)[])[("Links", "https://example.com/privacy"), ("Plain", "")])
            buttons.Add(new Button(TextKey.Literal(name), () => Show(url), Theme.Brand));
        // Build runs at start-up, but the buttons are clicked in CoreState, so they have to
        // outlive the scene changes in between.
        buttons.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(buttons);

        // Whether links are shown is worked out from the address itself, so the two arguments
        // cannot disagree.
        void Show(string url) =>
            services.Get<WindowManager>().Show(new ExtendedPrivacyPolicyWindowModel(null, url, url != ""));
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() =>
            host.Get<IGameStateHolder>().CurrState == typeof(CoreState) && !host.Get<IGameStateManager>().IsSwitching
        );
        Show("Links", Theme.Light, Locale.EN);
        Show("Plain", Theme.Dark, Locale.DE);
        Show("Links", Theme.Dark, Locale.AR);

        // Unlike the Show in Build, this one presses the button of that name. The picture is named
        // after the locale alone, so each call needs a locale of its own; a repeated one would
        // give the same name twice.
        void Show(string name, Theme theme, Locale locale)
        {
            host.Canvas.Theme = theme;
            host.Get<ILocalizationManager>().SetNewLocale(locale);
            host.Step();
            host.Click(name);
            host.Step(40);
            shoot($"-{locale.Code()}");
            host.Click("privacy.accept");
            host.Until(() => !host.Get<WindowManager>().IsAnyShown);
        }
    }
}
