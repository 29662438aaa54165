/*
 * Tests the rules that quest models share and the way results reach their handlers. The test class
 * passes itself to the quest as its tracker and counts the completions. Counting is a minimal
 * quest that adds up the steps it is given, so limits on time and target come from its base class.
 */
using Game.Quests;
using Xunit;

namespace Game.Tests.Quests;

public sealed class QuestTests : IQuestTracker
{
    int _completions;

    void IQuestTracker.TrackComplete(IQuestConfig quest, QuestDifficulty difficulty) => _completions++;

    void IQuestTracker.TrackCollect(IQuestConfig quest, QuestDifficulty difficulty) { }

    [Fact]
    public void A_quest_completes_once_at_its_target_and_takes_nothing_after_its_time()
    {
        using var player = new Player();
        // The time ended a second ago, so the first result must be refused and add nothing.
        var record = new QuestRecord(new("quest"), QuestDifficulty.Hard, TimeMachine.NowSeconds() - 1);
        var quest = player.Host.Services.Create<Counting>();
        quest.Initialize(new QuestConfig { EasyTarget = 1, HardTarget = 5 }, record, this);
        Assert.False(quest.TryApply(new Steps(4)));

        // The finishing second itself still counts, so the quest accepts results again.
        record.FinishTimestamp = TimeMachine.NowSeconds();
        // Progress goes from 0 to 4, then 4 + 4 is cut to the hard target of 5 and completes the
        // quest. The third result is refused, which keeps the completions at 1.
        Assert.Equal(
            [true, true, false],
            Enumerable.Repeat(4, 3).Select(count => quest.TryApply(new Steps(count))).ToList()
        );
        Assert.Equal((5, 1, true), (record.Progress, _completions, quest.IsDirty));

        var saved = Json.Serialize(record);
        // The record must survive being saved and loaded with the same values.
        Assert.Equivalent(record, Json.Deserialize<QuestRecord>(saved));
    }

    [Fact]
    public void A_failing_handler_does_not_keep_the_result_from_the_next()
    {
        var results = new List<IQuestResult>();
        using var player = new Player(project =>
        {
            // The failing handler is bound before the recording one, and it throws only for Steps.
            project.Bind(
                new Handler(result =>
                {
                    if (result is Steps)
                        throw new InvalidOperationException("broken quest");
                })
            );
            project.Bind(new Handler(results.Add));
        });
        player.Host.Expect("broken quest");
        player.Host.Get<IQuestTaskDispatcher>().DispatchResult(new Steps(1));
        // Steps is a record, so a new instance with the same count is found by value.
        Assert.Contains(new Steps(1), results);
    }

    sealed record Steps(int Count) : IQuestResult;

    sealed class Counting : QuestModel<Steps, QuestTaskConfig>
    {
        /// <summary>
        /// Adds the full count with no limit of its own.
        /// </summary>
        protected override void Apply(Steps result) => Record.Progress += result.Count;
    }

    sealed class Handler(Action<IQuestResult> handle) : IQuestTaskHandler
    {
        public void HandleResult(IQuestResult result) => handle(result);
    }
}
