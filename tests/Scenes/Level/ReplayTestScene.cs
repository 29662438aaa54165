/*
 * Plays a recorded level back and compares the state it ends in with the one the recording holds.
 * Build starts the replay without waiting for it, and the headless Play polls _isOver, the only
 * link between the two.
 */
using Engine.Graphics;
using Engine.Testing;
using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Session;

namespace Scenes.Level;

public sealed class ReplayTestScene : LevelTestScene
{
    readonly Label _result = new();
    bool _isOver;

    public override string About => "a replay runs step by step and must reach its recorded result";
    public override IClock Clock => new FixedClock();

    public override void Build(DependencyContainer services)
    {
        base.Build(services);
        _result.Place = Place.Top(150);
        services.Get<Canvas>().Add(_result);
        Play(services.Get<Loop>()).Forget();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => _isOver, 10_000);
        shoot("");
    }

    async Task Play(Loop loop)
    {
        await Ready;
        var replay = Replay.Read(Path.Combine(AppContext.BaseDirectory, "Level", "won-030.json"));
        var (level, taps, speed) = (Scene.Get<LevelModel>(), Scene.Get<TapHandler>(), Scene.Get<GameSpeedManager>());
        // One step is played per frame; the first false from replay.Play ends the loop.
        for (var step = 0; replay.Play(step, level, taps, speed, Scene.Get<IFeatureProcessor>()); step++)
            await loop.EndOfFrame();

        var end = Replay.Describe(level);
        if (end == replay.End)
            Log.Info($"[Replay] Reached the recorded result: {end}");
        else
            Log.Error($"[Replay] Expected {replay.End} but reached {end}");
        _result.Set(end);
        // Set last and after a mismatch too, so the picture shows whichever result was reached.
        _isOver = true;
    }
}
