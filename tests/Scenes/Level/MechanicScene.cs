using System.Runtime.CompilerServices;
using Engine.Graphics;
using Engine.Testing;
using Kernel.Level;
using Kernel.Moves;
using Kernel.Session;
using Kernel.View;

namespace Scenes.Level;

/// <summary>Wins a small level by mouse, with pictures around the moment of its mechanic.</summary>
/// <param name="appearFrames">The frames that the level takes to appear.</param>
/// <param name="momentFrames">The frames from the change of the model to the middle of its animation.</param>
public abstract class MechanicScene(string about, int appearFrames, int momentFrames) : LevelTestScene
{
    const int MaxFrames = 20_000;

    public override string About => about;

    protected LevelModel Model => Scene.Get<LevelModel>();

    /// <summary>A number that changes at the mechanic's moment.</summary>
    protected abstract int Progress { get; }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(appearFrames);
        shoot("-before");
        var before = Progress;
        Prepare(host, shoot);
        PlayUntil(host, () => Progress != before);
        host.Step(momentFrames);
        shoot("-during");
        host.Step(90);
        Scene.Get<Canvas>().Theme = Theme.Dark;
        shoot("-after");
        PlayUntil(host, () => Model.Locked == LockedValue.Win);
    }

    /// <summary>Plays and shows what comes before the mechanic's moment.</summary>
    protected virtual void Prepare(HeadlessHost host, Action<string> shoot) { }

    /// <summary>Returns the block to click next, or <c>null</c> to wait.</summary>
    protected abstract IExtractSlot? Choose(ViewManager views, TapHandler taps);

    protected void PlayUntil(
        HeadlessHost host,
        Func<bool> isDone,
        [CallerArgumentExpression(nameof(isDone))] string condition = ""
    )
    {
        for (var frame = 0; !isDone(); frame++)
        {
            if (frame == MaxFrames)
                throw new InvalidOperationException($"{GetType().Name} is stuck: still false: {condition}");
            if (Choose(Scene.Get<ViewManager>(), Scene.Get<TapHandler>()) is { } next)
                Click<IExtractSlot>(host, slot => slot == next);
            host.Step();
        }
    }
}
