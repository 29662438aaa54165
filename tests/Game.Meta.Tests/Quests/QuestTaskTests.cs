using Game.Adverts;
using Game.Items;
using Game.Meta.Quests;
using Game.Ports;
using Game.Quests;
using Xunit;
using static Game.Quests.DailyQuestLevelType;

namespace Game.Meta.Tests.Quests;

public sealed class QuestTaskTests : IQuestTaskHandler, IQuestTracker, ICoinStreakManager
{
    readonly List<IQuestResult> _results = [];

    bool ICoinStreakManager.IsAvailable => true;
    float ICoinStreakManager.Multiplier => 1.5f;

    float ICoinStreakManager.GetNextMultiplier(ItemReference item) => 1;

    int ICoinStreakManager.GetAmount(ItemReference itemReference, int amount) => amount;

    IReadOnlyList<RewardEntry> ICoinStreakManager.MultiplyRewards(IReadOnlyList<RewardEntry> rewards) => rewards;

    (RewardEntry, float) ICoinStreakManager.MultiplyReward(RewardEntry reward) => (reward, 1);

    void IQuestTaskHandler.HandleResult(IQuestResult result) => _results.Add(result);

    void IQuestTracker.TrackComplete(IQuestConfig quest, QuestDifficulty difficulty) { }

    void IQuestTracker.TrackCollect(IQuestConfig quest, QuestDifficulty difficulty) { }

    [Fact]
    public void Each_kind_counts_only_its_own_results()
    {
        using var player = new Player();
        using var services = player.Host.Services.CreateSub();
        services.Bind(this, typeof(ICoinStreakManager));
        (QuestTaskConfig Task, IQuestResult[] Results, int Progress)[] cases =
        [
            (new DailyQuestLevelPlayTaskConfig(), [Play(Saga), Play(StepsLimit), Won(Saga)], 2),
            (new DailyQuestLevelPlayTaskConfig { LevelType = DailyLevels }, [Play(Saga), Play(DailyLevels)], 1),
            (new DailyQuestLevelCompletedTaskConfig { RequireHardLevel = true }, [Won(Saga), Won(Saga, true)], 1),
            (new DailyQuestLevelWinStreakTaskConfig(), [Streak(true), Streak(true), Streak(false), Streak(true)], 1),
            (
                new DailyQuestEarnItemTaskConfig { Item = GameItems.Coins },
                [Earn(GameItems.Coins), Earn(GameItems.Wand)],
                7
            ),
            (
                new DailyQuestSpendItemTaskConfig { Item = GameItems.Wand },
                [Spend(GameItems.Coins), Spend(GameItems.Wand)],
                2
            ),
            (new DailyQuestEventCounterTaskConfig { EventName = "Spin" }, [Count("Spin"), Count("spin")], 3),
            (new DailyQuestGameUptimeTaskConfig(), [Uptime(600), Uptime(119), Uptime(-1)], 1),
            (
                new DailyQuestCoinStreakMultiplierTaskConfig { Multiplier = 1.5f, EasyMultiplier = 9 },
                [Won(Saga), Won(DailyLevels)],
                1
            ),
            (new DailyQuestCoinStreakMultiplierTaskConfig { Multiplier = 1, HardMultiplier = 2 }, [Won(Saga)], 0),
        ];
        Assert.All(cases, row =>
        {
            var quest = (IQuestModel)services.Create(row.Task.ModelType);
            quest.Initialize(
                new QuestConfig { Task = row.Task, HardTarget = 99 },
                new QuestRecord(null, QuestDifficulty.Hard, long.MaxValue),
                this
            );
            Array.ForEach(row.Results, result => quest.TryApply(result));
            Assert.Equal(row.Progress, quest.GetProgress());
        });

        static IQuestResult Play(DailyQuestLevelType type) => new DailyQuestLevelPlayTaskResult(type);
        static IQuestResult Won(DailyQuestLevelType type, bool isHard = false) =>
            new DailyQuestLevelCompletedTaskResult(type, 0, isHard);
        static IQuestResult Streak(bool isWin) => new DailyQuestLevelWinStreakTaskResult(isWin);
        static IQuestResult Earn(Item item) => new DailyQuestEarnItemTaskResult(new(item, 7));
        static IQuestResult Spend(Item item) => new DailyQuestSpendItemTaskResult(new(item, -2));
        static IQuestResult Count(string name) => new DailyQuestEventCounterTaskResult(name, 3);
        static IQuestResult Uptime(long seconds) => new DailyQuestGameUptimeTaskResult(seconds);
    }

    [Fact]
    public void A_won_level_reports_its_start_its_removals_its_completion_and_then_the_streak()
    {
        using var player = new Player(project => project.Bind(this, typeof(IQuestTaskHandler)));
        player.Win();
        player.PassWinScreens();

        Assert.Equal(Saga, _results.OfType<DailyQuestLevelPlayTaskResult>().First().LevelType);
        Assert.Contains(_results, result =>
            result is DailyQuestEventCounterTaskResult { EventName: "Core.BlocksRemove", Value: > 0 }
        );
        var won = _results.IndexOf(new DailyQuestLevelCompletedTaskResult(Saga, 0, false));
        Assert.Equal(new DailyQuestLevelWinStreakTaskResult(true), _results[won + 1]);
    }

    [Fact]
    public void Transactions_and_rewarded_adverts_become_results()
    {
        using var player = Player.AtHome(more: project => project.Bind(this, typeof(IQuestTaskHandler)));
        player.SetCount(GameItems.Wand, 1);
        _results.Clear();

        IPack[] packs =
        [
            new ConsumablePack(GameItems.Coins, 50),
            new ConsumablePack(GameItems.Wand, -1),
            new ConsumablePack(GameItems.Storage),
            new UnlimitedPack(GameItems.Lives, 60),
        ];
        player.Host.Get<ItemManager>().Apply(new(TransactionType.Game, packs, "test"));
        foreach (var type in (AdvertType[])[AdvertType.Interstitial, AdvertType.Rewarded])
            player.Host.Get<EventDispatcher>().Dispatch(new AdvertEvent(AdvertEvent.SUCCESS, type, "unknown"));

        Assert.Collection(
            _results.Where(result => result.GetType().Name.StartsWith("DailyQuest")),
            result => Assert.True(result is DailyQuestEarnItemTaskResult { Pack.Amount: 50 }),
            result => Assert.True(result is DailyQuestSpendItemTaskResult { Pack.Amount: -1 }),
            result => Assert.IsType<DailyQuestWatchAdTaskResult>(result)
        );
    }

    [Fact]
    public void Every_shipped_quest_has_an_icon_a_text_targets_and_a_known_requirement()
    {
        using var player = new Player();
        var quests = player.Host.Get<QuestCatalog>().Quests;
        Assert.All(quests, quest =>
        {
            Assert.True(quest.IconReference!.Load().Size.X > 0);
            Assert.Contains("12345", player.Host.Canvas.Translate(quest.Locale, [12345]).Replace(",", ""));
            Assert.InRange(quest.EasyTarget, 1, quest.HardTarget);

            // A requirement without a checker logs an error.
            player.Host.Get<RequirementChecker>().Check(quest.Task!.Requirement);
        });

        var daily = player.Host.Get<DailyQuestSettings>().Config;
        var used = daily.QuestPool.SelectMany(pool => pool.Quests, (_, entry) => entry.Quest).Concat(daily.AllQuests);
        Assert.All(used, reference => Assert.NotNull(quests.GetQuest(reference)));
    }
}
