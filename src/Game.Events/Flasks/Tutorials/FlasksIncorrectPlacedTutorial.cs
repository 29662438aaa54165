using Game.Meta.LiveOps;
using Game.Tutorials;
using Game.Tutorials.UI;

namespace Game.Events.Flasks;

sealed class FlasksIncorrectPlacedTutorialConfig : TutorialScriptConfig<FlasksIncorrectPlacedTutorial>;

/// <summary>Points out the old shelves when the player has tried the same order twice.</summary>
sealed class FlasksIncorrectPlacedTutorial(FlasksManager manager, WindowManager windows)
    : MetaTutorial<FlasksIncorrectPlacedTutorialConfig>
{
    protected override bool CanRun =>
        windows.IsShowCompleted(nameof(FlasksMainWindow))
        && manager.Model?.CurrentStage is { } stage
        && stage.Shelves.Where(shelf => shelf.IsComplete).CountBy(SignatureOf).Any(order => order.Value > 1);

    protected override float HeaderHeight => EventHeader.Height;

    protected override IEnumerable<TutorialStepData> GetSteps() => [new(Explain, "Step1", Passive: true)];

    static string SignatureOf(FlasksShelfRecord shelf) => string.Join(':', shelf.Entries.Select(entry => entry.Id));

    async Task Explain(CancellationToken ct)
    {
        using var veil = ShowVeil();
        TrackStep("soft_magicflasks_10_01");
        await TextHintStep(manager.Model!.Visual.Step9Hint, [], TutorialNoticePlace.Top, WaitAnyTap(ct));
    }
}
