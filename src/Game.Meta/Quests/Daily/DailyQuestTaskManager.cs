using Game.Quests;

namespace Game.Meta.Quests;

/// <summary>Keeps the models of the daily quests for the whole run, so that they count in every game state.</summary>
sealed class DailyQuestTaskManager(
    DailyQuestSettings settings,
    IProfileManager profiles,
    IRemoteConfigRepository repository,
    DailyQuestTracker tracker,
    DailyQuestPointProvider points,
    DependencyContainer services
) : IQuestTaskHandler
{
    readonly QuestList _quests = new("DailyQuest", services, tracker);

    [Inject]
    readonly ItemManager _items = null!;

    public DailyQuestConfig Config => settings.Config;
    public DailyQuestProfile Profile => profiles.Get<DailyQuestProfile>();
    public IReadOnlyList<IQuestModel> Quests => _quests.Quests;

    [EventHandler(ApplicationEventSignal.STARTED)]
    [EventHandler(ApplicationEventSignal.RESTART)]
    public void InitializeQuests() => _quests.Rebuild(Profile.Quests, settings.GetQuest);

    public void HandleResult(IQuestResult result)
    {
        if (Quests.Count > 0 && Profile.IsActive)
            _quests.HandleResult(result);
    }

    [EventHandler(RemoteConfigEvent.UPDATE)]
    void OnRemoteConfigUpdate()
    {
        var update = repository.Get<DailyQuestConfig>(settings.Key);
        if (update?.Validate() == false || !settings.Alter(update))
            return;

        // The new configuration may name another point item.
        _items.Unregister(points);
        settings.Apply();
        _items.Register(points);
        InitializeQuests();
    }
}

sealed class DailyQuestPointProvider(DailyQuestSettings settings) : AbstractItemProvider
{
    public override IEnumerable<ItemReference> Items => [settings.Config.PointItem];
    public override IEnumerable<ItemReference> Consumable => Items;
    public override IEnumerable<ItemReference> Untracked => Items;
}

/// <summary>The day's bar of the daily quests.</summary>
sealed class DailyQuestProgressModel(
    DailyQuestTaskManager tasks,
    DailyQuestTracker tracker,
    ItemManager items,
    RewardManager rewards
)
    : QuestProgressModel(
        DailyQuestMetaManager.Source,
        ("dailyquest.reward.header", "rewardScreen.dailyquest.reward.left", "dailyquest.reward.tap"),
        items,
        rewards
    )
{
    public override IReadOnlyList<ThresholdData> RewardThresholds => tasks.Config.RewardThresholds;
    public override ItemReference PointItem => tasks.Config.PointItem;
    public override int PointsCap => tasks.Config.PointsCap;

    public override int ProgressLastValue
    {
        get => tasks.Profile.DayProgressLastValue;
        set => tasks.Profile.DayProgressLastValue = value;
    }

    public override int RewardGrantedIndex
    {
        get => tasks.Profile.DailyRewardGrantedIndex;
        protected set => tasks.Profile.DailyRewardGrantedIndex = value;
    }

    protected override void Track(string grantSource, string payload, int? index) =>
        tracker.Track("daily_quest_reward", grantSource, payload);
}

sealed class DailyQuestNotificationProducer() : QuestNotificationProducer(DailyQuestMetaManager.Source)
{
    [Inject]
    readonly DailyQuestTaskManager _tasks = null!;

    [Inject]
    readonly DailyQuestProgressModel _bar = null!;

    protected override (QuestSetRecord, IQuestRewardSettings, QuestProgressModel)? Running =>
        _tasks.Profile.IsActive ? (_tasks.Profile, _tasks.Config, _bar) : null;

    protected override string KeyOf(int id) => $"dailyquest.notif.{id:00}";
}
