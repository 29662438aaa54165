using System.Numerics;
using Core.Animators;
using Engine.Graphics;
using Engine.Testing;
using Kernel.View;
using Scenes.Kit;
using SkiaSharp;

namespace Scenes.Level;

public sealed class PositionsTestScene : LevelTestScene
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

    readonly Counter _counter = new(IconArt.Coin);
    Canvas _canvas = null!;

    public override string About =>
        "a coin flies from a block of the level to a counter, and a hand points at a button";

    public override void Install(Container services)
    {
        base.Install(services);
        services.Bind<AnchorManager>().Eager();
    }

    public override void Build(Container services)
    {
        base.Build(services);
        _canvas = services.Get<Canvas>();
        _canvas.Design = CanvasDesign.Portrait with { MaxSize = new(3840, 2400) };
        DemoTexts.SetLanguage(_canvas, "en");
        _counter.First().Object.Add(new Anchor("coins"));
        var claim = new Button("claim", () => Fly().Forget(), Theme.Brand);
        var language = new SquareButton(Sign.Globe, () => DemoTexts.NextLanguage(_canvas));
        var bar = new Row
        {
            _counter,
            new Element { Grow = 1 },
            language,
            claim,
        };
        bar.Place = Place.Top(130, 40);
        var hand = new Picture(Hand) { Place = Place.Center(), IgnoresPointer = true };
        _canvas.Add(bar);
        _canvas.Add(hand);
        hand.Object.AddOrSetPositionConstrains(claim.Object).Offset = new(0, -105, 0);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(120);
        foreach (var (language, width, height) in ((string, int, int)[])[("en", 540, 960), ("ar", 1280, 800)])
        {
            DemoTexts.SetLanguage(_canvas, language);
            host.Resize(width, height);
            host.Step();
            host.Click("claim");
            shoot($"-{language}-start");
            host.Resize(width, height);
            host.Step(30);
            shoot($"-{language}-flight");
            var before = _counter.Value;
            host.Until(() => _counter.Value > before);
        }
    }

    async Task Fly()
    {
        var block = Scene.Get<ViewManager>().Views.OfType<BlockColorView>().Last().Object;
        var coin = new Picture(IconArt.Coin, 96) { Place = Place.Center() };
        _canvas.Add(coin);
        using var animator = new LerpAnimator { Animation = Arc };
        var counter = new AnimationTargetTransform(AnchorManager.GetAnchor("coins")!, realPosition: true);
        await animator.Play(new(coin.Object, new AnimationTargetFunc(block.ViewPosition), counter));
        coin.Object.Destroy();
        await _counter.RunTo(_counter.Value + 10);
    }
}
