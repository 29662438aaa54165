using Engine.Testing;
using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Animations;
using Kernel.View;

namespace Bench.Figures;

/// <summary>Compares frames under the layers notice and a veil with holes with frames of the same level without them.</summary>
sealed class TutorialFigure : Figure
{
    const int LayersLevel = 8;

    public override void Measure()
    {
        using var player = Player.AtHome(LayersLevel);
        player.WaitForLevel();
        var state = InjectionContext.Instance.Container!;
        foreach (var container in player.Level.AllContainers)
            state.Inject(
                state
                    .Get<ViewManager>()
                    .FindView<ContainerView>(container)!
                    .Object.Add(new TutorialGameplayDisplayElement("hole"))
            );
        var veil = state.Get<TutorialVeilController>().Show(new TutorialVeilModel(["hole"], tapToContinue: false));
        player.Host.Find<TutorialNotice>();
        var with = BytesOfFrames();

        veil.Destroy();
        state.Get<TutorialManager>().SkipRunning();
        Report(
            "added to 60 frames by the layers tutorial and a veil with holes",
            Math.Max(0, with - BytesOfFrames()),
            "bytes",
            0
        );

        long BytesOfFrames()
        {
            player.Host.Step(120);
            var holes = state.Get<TutorialVeilExclusionRegistry>().Exclusions;
            return Allocations.Of(() =>
            {
                for (var frame = 0; frame < 60; frame++)
                {
                    player.Host.Step();
                    // A step does not draw, and drawing is where the veil asks for its holes.
                    for (var i = 0; i < holes.Count; i++)
                        holes[i].TryGetViewportRect(out _);
                }
            });
        }
    }
}
