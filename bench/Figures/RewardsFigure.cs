/*
 * Measures rewards in two ways: a headless player receives 1,000 of them and is checked for
 * leftovers, and then a real window draws a level under a steady stream of flying coins. Receive
 * carries one reward from its screen to the end of its coin animation, while KeepFlying tops up
 * the stream each frame. RewardWindow takes no part in either, but is a window for ScreensFigure
 * to open.
 */
using Engine.Desktop;
using Engine.Testing;
using Game.Items;

namespace Bench.Figures;

/// <summary>Measures frames full of flying items, counters at rest, and what many rewards leave behind.</summary>
sealed class RewardsFigure : Figure
{
    const int Frames = 600,
        Projectiles = 100,
        Rewards = 1000;

    public override void Measure()
    {
        MeasureLeftovers();
        var meter = new FrameMeter(Frames);
        // KeepFlying never returns by itself, so the run lasts until the meter closes the window.
        WindowedGame.Run(game => KeepFlying(game, meter), new FixedClock(), meter);
        Report($"frame with {Projectiles} projectiles over a level: median", meter.Work(0.5), "ms", decimals: 1);
    }

    static void MeasureLeftovers()
    {
        using var player = new Player();
        var host = player.Host;
        host.Step(120);
        Report("step of a level with its counters at rest", Allocations.Of(() => host.Step(20)), "bytes", 0);
        // One reward goes ahead of the baselines, so that what the first creates once is not
        // counted as left behind.
        Receive(host);
        var anchors = AnchorManager.Count;
        var waits = host.Loop.WaitCount;
        var listeners = host.Get<EventDispatcher>().Count;
        var heap = Tour.HeapSize();
        for (var i = 0; i < Rewards; i++)
            Receive(host);
        Report($"left by {Rewards} rewards: anchors", AnchorManager.Count - anchors, "", 0);
        Report("  waiting tasks", host.Loop.WaitCount - waits, "", 0);
        // Reported as it stands and not as a difference, so a blocker from before the rewards
        // would show too.
        Report("  input blockers", host.Loop.Input.BlockCount, "", 0);
        Report("  listeners", host.Get<EventDispatcher>().Count - listeners, "", 0);
        Report("  managed heap", (Tour.HeapSize() - heap) / 1024.0, "KB");
    }

    static async Task KeepFlying(WindowedGame game, FrameMeter meter)
    {
        await game.EnterLevel(0);
        var views = new List<ProjectileItemView>();
        // Started after the level has opened, which keeps loading out of the frames.
        meter.Start();
        while (true)
        {
            views.Clear();
            game.Loop.Scene.Root.Collect(views);
            // Each pack of 4 coins counts as 4 projectiles. With 90 in the scene, the loop runs at
            // 90, 94 and 98 and adds three packs.
            for (var flying = views.Count; flying < Projectiles; flying += 4)
                game.Get<ItemManager>()
                    .Apply(
                        new(
                            TransactionType.Void,
                            new ConsumablePack(GameItems.Coins, 4),
                            "bench",
                            new PositionTransactionContext(new(540, 600, 0))
                        )
                    );
            await game.Loop.NextFrame();
        }
    }

    /// <summary>
    /// Waits for the screen to hide and the coins to land before it returns, so that rewards do not
    /// overlap. The recorded lines are cleared to keep them out of the heap figure.
    /// </summary>
    static void Receive(HeadlessHost host)
    {
        var model = new RewardModel([Reward.Of(new ConsumablePack(GameItems.Coins, 3))], "bench");
        var screen = RewardScreenModel.For(model);
        screen.AutoTake = true;
        host.Until(host.Get<RewardManager>().StoreAndApply(model, screen).HideCompletion.AsTask());
        host.Until(model.Context.GetAnimationSource(GameItems.Coins));
        host.Step(2);
        host.Lines.Clear();
    }
}

sealed class RewardWindow : MeasuredWindow
{
    public override Task<WindowModel> Prepare(WindowedGame game) =>
        Task.FromResult<WindowModel>(
            RewardScreenModel.For(
                new([Reward.Of(new ConsumablePack(GameItems.Coins, 3000))], "bench"),
                new RewardChestInjection(ChestKind.Red)
            )
        );
}
