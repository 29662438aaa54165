using Core.Animators;
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Items;
using Game.Settings;
using Kernel.View;
using SkiaSharp;

namespace Scenes.Level;

public sealed class PositionsTestScene : TestScene
{
    static readonly Recipe Hand = new("demo.hand", new(120, 150), 22, 0, (canvas, _) =>
    {
        using var outline = SKPath.ParseSvgPathData(
            "M48 14 A12 12 0 0 1 72 14 V54 C92 52 114 60 114 78 C114 112 102 136 76 136 C48 136 40 124 16 92 "
                + "C8 80 22 68 34 78 L48 92 Z"
        );
        Mould.Solid(canvas, outline, Theme.Gold, 8, 2.5f);
    });

    static readonly LerpAnimation Arc = new()
    {
        Time = 0.8f,
        Easing = Ease.InOutQuad,
        PositionCurveY = new(new(0, 0), new(0.5f, 0.2f), new(1, 0)),
    };

    DependencyContainer _services = null!;

    public override string About =>
        "a coin flies from a block of the level to the HUD's counter, and a hand points at a button";

    Canvas Canvas => _services.Get<Canvas>();
    bool IsInLevel =>
        _services.Get<IGameStateHolder>().CurrState == typeof(CoreState)
        && !_services.Get<IGameStateManager>().IsSwitching;

    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services)
    {
        _services = services;
        Show().Forget();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => IsInLevel);
        host.Step(120);
        foreach (var (language, width, height) in ((Locale, int, int)[])[(Locale.EN, 540, 960), (Locale.AR, 1280, 800)])
        {
            SetLanguage(language);
            host.Resize(width, height);
            host.Step(10);
            var flight = Fly();
            foreach (var (name, frames) in ((string, int)[])[("start", 1), ("flight", 24), ("end", 12)])
            {
                host.Step(frames);
                shoot($"-{language}-{name}");
                host.Resize(width, height);
            }
            host.Until(() => flight.IsCompletedSuccessfully);
        }
    }

    async Task Show()
    {
        await _services.Get<Loop>().Until(() => IsInLevel);
        var buttons = new Grid
        {
            Cell = new(260, 90),
            Pack = Align.Center,
            Place = Place.Bottom(0, 290),
        };
        buttons.Add(new Button(TextKey.Literal("Coin"), () => Fly().Forget(), Theme.Brand));
        foreach (var language in (Locale[])[Locale.EN, Locale.AR])
            buttons.Add(new Button(TextKey.Literal($"{language}"), () => SetLanguage(language)));
        Canvas.Add(buttons);

        var hand = new Picture(Hand) { Place = Place.Center(), IgnoresPointer = true };
        Canvas.Add(hand);
        hand.Object.AddOrSetPositionConstrains(Canvas.Object.Find<SettingsButton>()!.Object).Offset = new(0, -105, 0);
    }

    void SetLanguage(Locale locale) => _services.Get<LocalizationManager>().SetNewLocale(locale);

    async Task Fly()
    {
        var views = InjectionContext.Instance.Container!.Get<ViewManager>();
        var block = views.Views.OfType<BlockColorView>().Last().Object;
        var coin = new Picture(IconArt.Coin, 96) { Place = Place.Center() };
        Canvas.Add(coin);
        using var animator = new LerpAnimator { Animation = Arc };
        var anchor = AnchorManager.GetAnchor(GameItems.Coins.Reference.ToString())!;
        var counter = new AnimationTargetTransform(anchor, realPosition: true);
        await animator.Play(new(coin.Object, new AnimationTargetFunc(block.ViewPosition), counter));
        coin.Object.Destroy();
    }
}
