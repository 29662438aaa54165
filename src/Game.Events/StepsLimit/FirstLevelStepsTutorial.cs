using System.Numerics;
using Engine.Graphics;
using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json;

namespace Game.Events.StepsLimit;

sealed class FirstLevelStepsTutorialConfig : TutorialScriptConfig<FirstLevelStepsTutorial>
{
    /// <summary>Seconds for which the counter stays in the middle.</summary>
    [JsonProperty("_delayBeforeStart")]
    public float DelayBeforeStart { get; init; } = 1.5f;

    [JsonProperty("_flyDuration")]
    public float FlyDuration { get; init; } = 0.5f;

    /// <summary>The name of an <see cref="Ease"/>. An unknown one counts as linear.</summary>
    [JsonProperty("_flyEase")]
    public string FlyEase { get; init; } = nameof(Ease.InOutCubic);
}

/// <summary>Shows the step counter in the middle of the screen, then flies it to its place.</summary>
sealed class FirstLevelStepsTutorial(TutorialVeilController veils, Canvas canvas)
    : TutorialScript<FirstLevelStepsTutorialConfig>
{
    public const string ANCHOR_ID = "level_steps";

    protected override bool CanRun => true;

    protected override IEnumerable<TutorialStepData> GetSteps() => [new(Step1, "steps_limit_01_01", Passive: true)];

    async Task Step1(CancellationToken ct)
    {
        if (AnchorManager.GetAnchor(ANCHOR_ID)?.FindInParents<LevelStepsView>() is not { } counter)
            return;
        var away = 1f;
        Place();
        canvas.LaidOut += Place;
        var veil = veils.Show(new TutorialVeilModel([ANCHOR_ID], tapToContinue: false));
        try
        {
            await veil.ShowCompletion.AsTask().WaitAsync(ct);
            counter.PlayStartAnimation(Config.DelayBeforeStart + Config.FlyDuration);
            await Loop.Delay(Config.DelayBeforeStart, ct);
            var ease = Ease.Find(Config.FlyEase) ?? Ease.Linear;
            await Loop.Play(Config.FlyDuration, Fly, ease, ct);
        }
        finally
        {
            canvas.LaidOut -= Place;
            if (!counter.IsDestroyed)
                counter.Object.Position = Vector3.Zero;
            veils.Hide(veil);
        }

        void Fly(float t)
        {
            away = 1 - t;
            Place();
        }

        void Place()
        {
            if (counter.IsDestroyed)
                return;
            counter.Object.SetWorldPosition(new(canvas.ViewSize / 2, 0));
            counter.Object.Position *= away;
        }
    }
}
