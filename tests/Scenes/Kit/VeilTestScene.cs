using System.Numerics;
using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Kit;

public sealed class VeilTestScene : TestScene
{
    public override string About =>
        "a veil with a soft round hole that goes to what is clicked next; only the hole lets clicks through";

    readonly UIHole _veil = new();
    Element _target = null!;

    public override void Build(DependencyContainer services)
    {
        var canvas = services.Get<Canvas>();
        DemoTexts.SetLanguage(canvas, "en");
        var buttons = new Grid
        {
            Place = Place.Fill(90, 300, 90, 300),
            Columns = 3,
            Cell = new(270, 126),
            Gap = new(45, 160),
        };
        for (var i = 1; i <= 15; i++)
        {
            var button = new Button("level", tone: i % 2 == 0 ? Theme.Brand : Theme.Go);
            button.Set("level", i);
            button.Clicked = () => GoTo(buttons.ElementAt((buttons.ToList().IndexOf(button) + 4) % 15));
            buttons.Add(button);
        }
        canvas.Add(new Backdrop());
        canvas.Add(buttons);
        canvas.Add(_veil);
        _target = buttons.ElementAt(4);
        Begin(services.Get<Loop>()).Forget();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("");
        host.Canvas.Theme = Theme.Dark;
        host.Click(_target);
        host.Step(60);
        shoot("-next");
    }

    async Task Begin(Loop loop)
    {
        await loop.EndOfFrame(); // laid out
        GoTo(_target);
    }

    void GoTo(Element target)
    {
        _target = target;
        var (from, to) = (_veil.Center, Vector2.Transform(target.Size / 2, target.ToView));
        _veil.Radius = 190;
        _veil.Object.Scene!.Loop.Play(0.4f, t => _veil.Center = Vector2.Lerp(from, to, t), Ease.InOutSine).Forget();
    }
}
