using Game.Economy.Offers;

namespace Game.Events.Digger;

enum DiggerUnlockCellResult
{
    Unknown,
    AlreadyUnlocked,
    NotEnoughResource,
    CellUnlocked,
    BonusUnlocked,
    GemUnlocked,

    /// <summary>The last gem was found, and the next stage has started.</summary>
    StageCompleted,

    /// <summary>The last gem of the last stage was found, and the next loop has started.</summary>
    LoopCompleted,
}

// The rules. A dig does all its work at once, so that one save holds its price and its prize.
sealed partial class DiggerModel
{
    public const string Source = "digger";

    [Inject]
    readonly OfferManager _offers = null!;

    [Inject]
    readonly RewardManager _rewards = null!;

    [Inject]
    readonly Random _random = null!;

    DiggerPrize? _prize;

    /// <summary>The grid of the current stage. It exists once the run has started.</summary>
    public DiggerFieldModel FieldModel { get; private set; } = null!;
    public Position2Int FieldSize => FieldModel.Size;

    public IReadOnlyList<DiggerStageConfig> CurrentLoopConfig =>
        record.LoopIndex == 0 ? config.Balance.MainStages : config.Balance.LoopStages;
    public DiggerStageConfig CurrentStageConfig => CurrentLoopConfig[record.StageIndex];

    public DiggerCellModel GetCell(Position2Int position) => FieldModel[position];

    public DiggerFramesModel GetFrames() => new(FieldModel.Source, record);

    /// <returns>Whether a dig was spent.</returns>
    public bool TryOpenCell(Position2Int position, out DiggerUnlockCellResult result)
    {
        result =
            !FieldSize.Contains(position) ? DiggerUnlockCellResult.Unknown
            : GetCell(position).IsUnlocked ? DiggerUnlockCellResult.AlreadyUnlocked
            : ItemScore < 1 ? DiggerUnlockCellResult.NotEnoughResource
            : OpenCell(position);
        if (result == DiggerUnlockCellResult.NotEnoughResource)
            _offers.TryProduce(DiggerOfferContext.DiggerNotEnoughResource);
        return result >= DiggerUnlockCellResult.CellUnlocked;
    }

    /// <summary>Shows and pays the prize of the stage that was just completed. Ends when its screen has closed.</summary>
    public async Task ApplyStageReward()
    {
        if (_prize is { } prize)
            await Apply(prize, config.Visual.StageResultScreen);
    }

    /// <summary>Shows and pays the prize of the loop's last stage, also while the events tab holds the queue.</summary>
    public void ApplyLoopReward(int multiplier)
    {
        if (_prize is not { } prize)
            return;
        Enqueue(
                ResultPriority,
                _ => Apply(prize with { Multiplier = multiplier }, config.Visual.LoopResultScreen),
                alongside: true
            )
            .Forget();
    }

    async Task Apply(DiggerPrize prize, string template)
    {
        _prize = null;
        await _rewards.Apply(prize.Reward, new DiggerResultScreenModel(prize, template)).HideCompletion;
    }

    void InitializeField()
    {
        FieldModel = new(config.Balance, record, _random);
        if (record.FieldObjects.Count == 0)
            StartLoop(0);
        else if (CurrentLoopConfig.ElementAtOrDefault(record.StageIndex) is { } stage && FieldModel.Load(stage))
            record.Multiplier = Math.Clamp(record.Multiplier, 1, config.Balance.MaxMultiplier);
        else
        {
            LogInfo("The saved field does not fit the configuration and is laid out again");
            StartStage(record.StageIndex);
        }
    }

    void StartLoop(int loop)
    {
        record.StartLoop(loop);
        FieldModel.GenerateField(CurrentStageConfig);
        Track("digger_start");
    }

    void StartStage(int stage)
    {
        record.StartStage(Math.Clamp(stage, 0, CurrentLoopConfig.Count - 1));
        FieldModel.GenerateField(CurrentStageConfig);
    }

    DiggerUnlockCellResult OpenCell(Position2Int position)
    {
        AddDigs(-1, Source);
        FieldModel.UnlockCell(position);
        if (GetCell(position).ObjId is not { } key || !FieldModel.TryUnlockObject(key))
            return DiggerUnlockCellResult.CellUnlocked;

        record.UnlockObject(key);
        var isGem = record.GetObjectData(key).ObjectType == DiggerFieldObjectType.Gem;
        if (!isGem)
            IncBonus();
        Track("digger_object_collect", ("object_type", isGem ? "hidden_object" : "bonus"));
        return !isGem ? DiggerUnlockCellResult.BonusUnlocked
            : record.Gems.All(gem => gem.IsUnlocked) ? CompleteStage()
            : DiggerUnlockCellResult.GemUnlocked;
    }

    void IncBonus()
    {
        record.BonusesCount++;
        if (record.Multiplier >= config.Balance.MaxMultiplier)
            return;
        var threshold = config.Balance.BonusesForMultiplier[record.Multiplier - 1];
        if (record.BonusesCount < threshold)
            return;
        record.BonusesCount -= threshold;
        record.Multiplier++;
    }

    DiggerUnlockCellResult CompleteStage()
    {
        var isLast = record.StageIndex == CurrentLoopConfig.Count - 1;
        if (isLast && record.LoopIndex == 0)
            CountCompleted();
        StoreReward();
        if (isLast)
            StartLoop(record.LoopIndex + 1);
        else
            StartStage(record.StageIndex + 1);
        return isLast ? DiggerUnlockCellResult.LoopCompleted : DiggerUnlockCellResult.StageCompleted;
    }

    void StoreReward()
    {
        var payload = PayloadGenerator.Generate();
        var packs = CurrentStageConfig.Reward.Packs.Select(Multiply);
        var reward = new RewardModel(TransactionType.Game, payload, Reward.Of(packs), Source);
        _rewards.Store(reward);
        _prize = new(reward, record.Multiplier, record.StageIndex, CurrentLoopConfig.Count);
        Track("digger_stage_complete", ("payload", payload));
    }

    IPack Multiply(IPack pack)
    {
        var total = pack.Clone();
        for (var i = 1; i < record.Multiplier; i++)
            if (total.Merge(pack, out var merged))
                total = merged;
        return total;
    }
}

/// <summary>The stored and multiplied reward of a stage that has been completed.</summary>
sealed record DiggerPrize(RewardModel Reward, int Multiplier, int Stage, int StageCount);
