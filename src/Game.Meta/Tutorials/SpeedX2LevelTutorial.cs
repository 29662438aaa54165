using Game.Tutorials;
using Game.Tutorials.UI;
using Kernel.Session;

namespace Game.Meta.Tutorials;

sealed class SpeedX2LevelTutorialConfig : TutorialScriptConfig<SpeedX2LevelTutorial>;

/// <summary>Points at the speed button until it is used.</summary>
sealed class SpeedX2LevelTutorial : CoreTutorialScript<SpeedX2LevelTutorialConfig>
{
    bool _isSpeedUp;

    protected override bool CanRun =>
        !ProfileManager.Get<StorageProfile>().GetBool("GameSpeedManager.UseSpeedUp", false);

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        [
            new(Point, "hard_speedup_conveyor_01", Passive: true),
            new(_ => Task.CompletedTask, "hard_speedup_conveyor_02", Passive: true),
        ];

    async Task Point(CancellationToken ct)
    {
        using var notice = ShowNotice(
            "core.context.tutorial.speed.step1",
            nameof(SpeedX2TutorialNotice),
            TutorialNoticePlace.Bottom
        );
        await Poll(() => _isSpeedUp, 1, ct);
    }

    [EventHandler(GameSpeedEvent.SPEED_CHANGED)]
    void GameSpeedChanged() => _isSpeedUp = true;
}
