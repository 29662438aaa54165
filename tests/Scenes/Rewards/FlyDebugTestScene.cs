/*
 * Flies a volley of coins from a chest to a moving piggy bank, without the rest of the game. Build
 * places both and sets the target swinging; the button calls Test, which starts one Fly for each
 * coin. The flights of a volley share the token of _running, so a new press cancels the volley
 * before it.
 */
using Core.Animators;
using Engine.Graphics;
using Engine.Testing;
using Game.Items;

namespace Scenes.Rewards;

public sealed class FlyDebugTestScene : TestScene
{
    const int Count = 12;

    static readonly Sprite Coin = PrizeArt.Coin;

    readonly Picture _source = new(RewardChestView.SpriteOf(ChestKind.Wood, open: true))
    {
        Place = Place.Center(0, 0, -200, -300),
    };
    readonly Picture _target = new(PrizeArt.Piggy) { Place = Place.Center(0, 0, 0, 650) };
    readonly FlySystem _fly = new(GameProjectiles.Animations);
    CancellationTokenSource? _running;

    public override string About => "the reward flight on its own, towards a moving target";

    public override void Install(DependencyContainer services) => CommonInstaller.Install(services);

    public override void Build(DependencyContainer services)
    {
        var test = new Button(TextKey.Literal("Test"), () => Test().Forget()) { Place = Place.At(0.5f, 0, y: 90) };
        services.Get<Canvas>().Add([new Backdrop(), _source, _target, test]);
        services
            .Get<Loop>()
            .Tweens.Start(
                new Tween(2, t => _target.Object.Position = new(700 * t - 350, 0, 0), Ease.InOutSine)
                {
                    Rounds = -1,
                    IsPingPong = true,
                }
            );
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step();
        host.Click("Test");
        host.Step(50);
        shoot("");
        // Source and target are the two pictures left once the coins are destroyed, so this count
        // marks the end of the volley.
        host.Until(() => host.FindAll<Picture>().Count == 2);
    }

    Task Test()
    {
        // The first press finds no source to cancel. Later ones cancel the old flights before the
        // field is replaced, and WhenAll walks the Select at once, so the new flights get the new
        // token.
        _running?.Cancel();
        _running = new();
        return Task.WhenAll(Enumerable.Range(0, Count).Select(index => Fly(index, _running.Token)));
    }

    async Task Fly(int index, CancellationToken ct)
    {
        var copy = new Picture(Coin) { Place = Place.Center() }.Object;
        // The coin joins the source's parent, so the source must already be on the canvas.
        copy.MoveTo(_source.Object.Parent!);
        try
        {
            await _fly.Play(
                copy,
                new AnimationTargetPoint(_source.Object),
                new AnimationTargetTransform(_target.Object, realPosition: true),
                FlyAnimations.Reward,
                index,
                ct
            );
        }
        finally
        {
            // Runs after a cancelled or failed flight too; a coin left behind would keep Play
            // waiting.
            copy.Destroy();
        }
    }
}
