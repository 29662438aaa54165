using Engine.Graphics;
using Engine.Testing;

namespace Scenes;

public sealed class MotionTestScene : TestScene
{
    public override string About => "every easing side by side, a sequence, and a state animator driven by buttons";

    static readonly (string Name, Func<float, float> Ease)[] Eases =
    [
        ("linear", Ease.Linear),
        ("in-out sine", Ease.InOutSine),
        ("out quad", Ease.OutQuad),
        ("out cubic", Ease.OutCubic),
        ("in-out quart", Ease.InOutQuart),
        ("out expo", Ease.OutExpo),
        ("in back", Ease.InBack),
        ("out back", Ease.OutBack),
        ("out elastic", Ease.OutElastic),
        ("out bounce", Ease.OutBounce),
    ];

    StateAnimator _animator = null!;

    public override void Build(DependencyContainer services)
    {
        var canvas = services.Get<Canvas>();
        var loop = services.Get<Loop>();
        canvas.Add(new Backdrop());
        var rows = new Column
        {
            Place = Place.Top(0, 60),
            Gap = 12,
            Align = Align.Stretch,
        };
        canvas.Add(rows);
        foreach (var (name, ease) in Eases)
        {
            var runner = new Picture(IconArt.Coin, 84);
            rows.Add(
                new Row
                {
                    new Label(name) { FixedSize = new(300, 84), Side = Side.Start },
                    new Element { runner },
                }
            );
            rows.Last().Last().Grow = 1;
            void Run(float t) => runner.Place = Place.At(0, 0.5f, 84, 84, t * 520);
            loop.Tweens.Start(
                new Tween(1.6f, Run, ease)
                {
                    Rounds = -1,
                    IsPingPong = true,
                    Target = runner,
                }
            );
        }

        var star = new Picture(IconArt.Star(true), 260) { Place = Place.At(0.5f, 0.24f) };
        canvas.Add(star);
        _animator = star
            .Object.Add(new StateAnimator())
            .With(
                new AnimatorState("breathe", 2, t => star.Object.Scale = new(1 + 0.05f * Wave(t * 2))) { Loops = true }
            )
            .With(
                new AnimatorState("jump", 0.6f, t =>
                    star.Object.Scale = new(1 - 0.2f * Wave(t * 2), 1 + 0.5f * Wave(t), 1)
                )
            )
            .With(new AnimatorState("spin", 0.8f, t => star.Object.Angle = 360 * Ease.InOutCubic(t)))
            .With(new AnimatorTransition(null, "jump", "jump"))
            .With(new AnimatorTransition(null, "spin", "spin"))
            .With(new AnimatorTransition("jump", "breathe"))
            .With(new AnimatorTransition("spin", "breathe"));
        canvas.Add(
            new Column
            {
                new Wrap
                {
                    new Button("Jump", () => _animator.SetTrigger("jump")),
                    new Button("Spin", () => _animator.SetTrigger("spin"), Theme.Brand),
                },
            }
        );
        canvas.Last().Place = Place.Bottom(0, 60);
    }

    static float Wave(float halves) => MathF.Sin(halves * MathF.PI);

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(70);
        shoot("");
        host.Click("Spin");
        host.Step(20);
        shoot("-spin");
        host.Until(() => _animator.Current == "breathe");
    }
}
