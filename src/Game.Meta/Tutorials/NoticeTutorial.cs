using Game.Tutorials;
using Game.Tutorials.UI;

namespace Game.Meta.Tutorials;

/// <summary>Explains a mechanic in one sentence until its pieces are dealt with, and completes when the level is won.</summary>
/// <param name="stepIds">The analytics ids of the notice and, if there are two, of the wait for the win.</param>
abstract class NoticeTutorial<TConfig>(string key, params string[] stepIds) : CoreTutorialScript<TConfig>
    where TConfig : TutorialScriptConfig
{
    protected virtual string Key => key;
    protected virtual string[] StepIds => stepIds;

    /// <summary>The seconds between two tests of <see cref="Watch"/>.</summary>
    protected virtual float Interval => 1;

    protected override IEnumerable<TutorialStepData> GetSteps() =>
        StepIds.Select((id, index) => new TutorialStepData(index == 0 ? Explain : WaitLevelWin, id, Passive: true));

    /// <summary>Called when the notice appears. Returns the test of whether it is no longer needed.</summary>
    protected virtual Func<bool> Watch() => static () => false;

    /// <summary>Returns a test of whether none of the pieces that exist now is still open.</summary>
    protected static Func<bool> NoneOf<T>(IEnumerable<T> pieces, Predicate<T> isOpen)
    {
        var snapshot = pieces.ToList();
        return () => !snapshot.Exists(isOpen);
    }

    async Task Explain(CancellationToken ct)
    {
        var isDone = Watch();
        if (isDone())
            return;
        using var notice = ShowNotice(Key, TutorialNoticePlace.Bottom);
        var nextTest = 0d;
        await Loop.Until(() => IsLevelWon || IsDoneNow(), ct);

        bool IsDoneNow()
        {
            if (Loop.Frame.Time < nextTest)
                return false;
            nextTest = Loop.Frame.Time + Interval;
            return isDone();
        }
    }
}
