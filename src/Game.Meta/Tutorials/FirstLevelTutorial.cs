using Core.Animators;
using Game.Services.Tracking;
using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Containers;
using Kernel.View;
using Newtonsoft.Json;

namespace Game.Meta.Tutorials;

sealed class FirstLevelTutorialConfig : TutorialScriptConfig<FirstLevelTutorial>
{
    [JsonProperty("_containerID1")]
    public int ContainerID1 { get; init; }

    [JsonProperty("_containerID2")]
    public int ContainerID2 { get; init; }
}

/// <summary>Leads the player through the first two taps with the hand, and refuses all others.</summary>
sealed class FirstLevelTutorial(MarketingTracker marketing) : CoreTutorialScript<FirstLevelTutorialConfig>
{
    bool _isUnrestricted;

    protected override bool CanRun => true;

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [
            new(ct => Guide(Config.ContainerID1, "core.tutorial.level1.step1", ct), "hard_core_01_01", Passive: true),
            new(ct => Guide(Config.ContainerID2, "core.tutorial.level1.step2", ct), "hard_core_01_02", Passive: true),
            new(WaitLevelWin, "hard_core_01_03", Passive: true),
        ];

    protected override async Task WaitLevelWin(CancellationToken ct)
    {
        await base.WaitLevelWin(ct);
        marketing.TrackTutorialComplete();
    }

    protected override void OnDisposed() => ClearRestrictions();

    async Task Guide(int containerId, string key, CancellationToken ct)
    {
        ClearRestrictions();
        if (!TryGetObject<ContainerModel, ContainerView>(containerId, out var container, out var view))
        {
            // With only one of the two containers allowed, the level could not be won.
            _isUnrestricted = true;
            return;
        }
        if (!_isUnrestricted)
            AddSlotRestriction(container.Slots);
        var center = view.Object.WorldPosition();
        using var notice = ShowNotice(key, TutorialNoticePlace.Bottom);
        // When the level starts, the container still has to appear.
        await Loop.Until(() => !ViewManager.Animations.AnimationsGraph.IsLocked(container), ct);
        await HandAdvisorTask(
            new(new AnimationTargetFunc(() => WorldToUIPos(center))),
            () => container.Slots.All(slot => !slot.IsEmpty),
            ct
        );
    }
}
