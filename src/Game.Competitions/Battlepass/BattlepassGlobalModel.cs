using Game.Economy.Offers;
using Game.Meta.LiveOps;

namespace Game.Competitions.Battlepass;

/// <summary>The pass with a widget. It opens by itself when it is new, and whenever its chest is full.</summary>
public sealed class BattlepassGlobalModel(BattlepassConfig config, BattlepassRecord record)
    : BattlepassModel(config, record)
{
    [Inject]
    readonly IProgressionManager _progression = null!;

    public BattlepassGlobalData Data =>
        (BattlepassGlobalData)(Record.Data = Record.Data as BattlepassGlobalData ?? new());
    public BattlepassGlobalVisual Visual => (BattlepassGlobalVisual)Config.Visual;

    /// <summary>Whether the player owns the basic tier. The full one does not imply it.</summary>
    public bool IsPartlyActivated => Owns(Config.Balance.PassItems[0]);
    public bool IsFullActivated => Owns(Config.Balance.PassItems[^1]);

    public override int LevelsLeft => IsStarted ? 0 : Math.Max(1, Visual.LevelsToUnlock - _progression.GlobalLevelID);

    protected override bool HasWidget => !IsConcluded;

    public override IEnumerable<UIModuleInjection> GetWidgets() =>
        [new FeatureWidgetModel(this, Visual.Widget.ToString(), Visual.WidgetRoot)];

    public override IEnumerable<CheatItem> BuildCheats() =>
        !IsActive
            ? []
            : base.BuildCheats()
                .Append(
                    new CheatItem.GroupV(
                        CheatItem.Button.Do("Skip main screen animations", () => Data.VisualScore = GetScore()),
                        CheatItem.Button.Do("Skip widget animations", () => Data.WidgetVisualScore = GetScore())
                    )
                );

    /// <summary>Empties the chest, which burns the points beyond its rewards.</summary>
    /// <returns>What was paid, or <c>null</c> if the chest is locked or empty.</returns>
    public Reward? ClaimChestReward()
    {
        var score = GetFullScore();
        var count = GetChestRewardCount(score);
        if (!IsActive || count == 0 || !IsChestUnlocked())
            return null;
        var reward = Reward.Of(Table.ChestConfig!.Reward!.Packs.Multiply(count));
        var payload = PayloadGenerator.Generate();
        var prize = new RewardModel(TransactionType.Game, payload, reward, Source);
        RewardManager.StoreAndApply(prize, RewardScreenModel.For(prize, new RewardChestInjection(ChestKind.Red)));
        Record.ChestClaimedCounter += count;
        Track("battlepass_safe_collect", ("source", "user"), ("payload", payload));
        ChangePoints(-GetChestScore(score), Source);
        Data.VisualScore = score;
        Dispatcher.Dispatch(new BattlepassEvent(BattlepassEvent.CHEST_CLAIMED, this));
        return reward;
    }

    protected override WindowModel MainWindow(string source)
    {
        Data.LevelAutoShow = GetCurrentProgress().Level + 2;
        return base.MainWindow(source);
    }

    protected override Task RegisterOffer(OfferManager offers) =>
        IsFullActivated
            ? Task.CompletedTask
            : offers.Register(ID, Table.OfferConfig, new LoadableOfferParams(Campaign));

    protected override void OnOfferRegistered() => TryDisplay();

    protected override void OnStateChanged(Type state) => TryDisplay();

    void TryDisplay()
    {
        var isWanted = Record.DisplayTimestamp == 0 || IsChestFull(GetFullScore());
        if (IsActive && isWanted && IsInResultState)
            Display();
    }
}
