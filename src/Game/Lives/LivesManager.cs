using Game.Adverts;
using Game.Vip;

namespace Game.Lives;

/// <summary>
/// Spends and restores lives. A running level holds its life as a transient item, which a win returns and any other
/// end forfeits.
/// </summary>
public sealed class LivesManager(
    LivesConfig config,
    ItemConfig itemConfig,
    ItemManager items,
    RechargeManager recharge,
    RewardManager rewards,
    NoticeController notices,
    Loop loop
)
{
    public const string CONSUME_LIVES = "consume_lives";
    public const string RECOVER_LIVES = "recover_lives";
    public const string FORFEIT_LIVES = "forfeit_lives";
    public const string RESTORE_LIVES = "restore_lives";

    const string AdsEvent = "lives_restore_ads";

    [Inject]
    readonly QMX _qmx = null!;

    [Inject]
    readonly IAdvertManager _adverts = null!;

    [Inject]
    readonly IVipManager _vip = null!;

    CancellationTokenSource? _unlimitedEnd;

    public ItemReference Lives => config.Lives;
    public Rechargeable Rechargeable => recharge.Get(Lives)!;

    /// <summary>The lives the player holds, including the one at stake.</summary>
    public int CurrentLives => Rechargeable.Current;

    public int MaximumLives => Rechargeable.Maximum;
    public int MissingLives => Rechargeable.Missing;

    /// <summary>The price of all missing lives.</summary>
    public ConsumablePack RestorePrice => (ConsumablePack)config.Price.Multiply(MissingLives);

    public string? AdPlacementId => config.AdPlacementId;
    public int AdReward => config.AdReward;

    /// <summary>The placement of adverts that grant lives, if there is one.</summary>
    public IAdvertPlacement? AdPlacement => _adverts.FindPlacement(AdPlacementId);

    /// <summary>Returns the seconds until the next life, or -1 at the maximum.</summary>
    public long GetRechargeTime() => Rechargeable.GetRechargeTime(full: false);

    /// <summary>Returns the remaining seconds of unlimited lives.</summary>
    public long GetInfiniteTime() => items.Get<UnlimitedPack>(Lives).Period;

    public bool HasUnlimitedLives() => _vip.IsActive || GetInfiniteTime() != 0;

    public bool HasConsumableLives() => !items.Get<ConsumablePack>(Lives).Empty;

    public bool HasTransientLives() => !items.Get<TransientPack>(Lives).Empty;

    /// <summary>Returns whether the player can start a level.</summary>
    public bool HasLives() => HasConsumableLives() || HasUnlimitedLives();

    /// <summary>Puts one life at stake, if the player has one and lives are not unlimited.</summary>
    public void ConsumeLives()
    {
        if (!HasUnlimitedLives())
            items.Apply(
                new(TransactionType.Void, [new ConsumablePack(Lives, -1), new TransientPack(Lives, 1)], CONSUME_LIVES)
            );
    }

    /// <summary>Returns the life at stake to the player.</summary>
    public void RecoverLives()
    {
        if (items.Get<TransientPack>(Lives) is { Empty: false } held)
            items.Apply(
                new(TransactionType.Void, [held.Negate(), new ConsumablePack(Lives, held.Amount)], RECOVER_LIVES)
            );
    }

    /// <summary>Takes the life at stake. In a loaded or adopted save, that is the life of an interrupted level.</summary>
    [EventHandler(ProfileEventSignal.LOADED)]
    [EventHandler(ApplicationEventSignal.RESTART, priority: -1)]
    public void ForfeitLives()
    {
        if (items.Get<TransientPack>(Lives) is { Empty: false } held)
            items.Apply(new(TransactionType.Game, held.Negate(), FORFEIT_LIVES));
    }

    /// <summary>Buys all missing lives. Returns <c>false</c> if the player cannot pay.</summary>
    /// <param name="silent">Whether to grant them without a reward window.</param>
    public bool RestoreLives(string source, bool silent)
    {
        var missing = MissingLives;
        if (missing == 0)
            return true;
        var payment = new Transaction(itemConfig.GetType(config.Price.Reference), RestorePrice.Negate(), RESTORE_LIVES);
        if (items.Check(payment))
            Track("lives_restore_success", source, missing);
        if (!items.Apply(payment))
            return false;
        var reward = new RewardModel(payment.Type, payment.Payload, CreateLivesReward(missing), RESTORE_LIVES);
        if (silent)
        {
            rewards.StoreAndApply(reward);
            return true;
        }
        var screen = RewardScreenModel.For(reward);
        screen.AutoTake = true;
        rewards.StoreAndApply(reward, screen);
        return true;
    }

    /// <summary>Plays an advert and grants its lives. Completes when the reward window has closed.</summary>
    public async Task<bool> TryRestoreForAds(string source)
    {
        if (AdPlacement is not { } placement || !placement.IsReady(out var status))
        {
            notices.Show(new TextNoticeModel(AdvertPlacementView.UnreadyNotice));
            return false;
        }
        if (await placement.Watch() != AdvertResult.Success)
            return false;
        Track(status == AdvertStatus.Instant ? "lives_restore_ticket" : AdsEvent, source, AdReward);
        var reward = new RewardModel(
            TransactionType.Advt,
            PayloadGenerator.Generate(),
            CreateLivesReward(AdReward),
            RESTORE_LIVES
        );
        await rewards.StoreAndApply(reward, RewardScreenModel.For(reward)).HideCompletion;
        return true;
    }

    public Reward CreateLivesReward(int amount) =>
        new([
            new RewardEntry(
                new(new ConsumablePack(Lives, amount)),
                new() { Reference = new(nameof(LivesRewardItemView)) }
            ),
        ]);

    /// <param name="accruedCount">The lives gained, or a negative number to leave them out.</param>
    public void Track(string name, string? source, int accruedCount = -1)
    {
        var properties = new Properties
        {
            { "current_count", CurrentLives },
            { "missing_count", MissingLives },
            { "restore_price", RestorePrice.Amount },
            { "ads_ready", name == AdsEvent || AdPlacement?.IsReady() == true },
        };
        if (source != null)
            properties.Add("source", source);
        if (accruedCount >= 0)
            properties.Add("accrued_count", accruedCount);
        _qmx.LogEvent(name, properties);
    }

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        if (transaction.Packs.Any(pack => pack.Reference == Lives))
            UpdateGlobalLives().Forget();
    }

    [EventHandler(ProfileEventSignal.LOADED, priority: int.MaxValue)]
    [EventHandler(ApplicationEventSignal.RESTART)]
    void OnProfileLoaded() => UpdateGlobalLives().Forget();

    /// <summary>Reports the lives now, and again when unlimited time runs out.</summary>
    async Task UpdateGlobalLives()
    {
        _unlimitedEnd?.Cancel();
        _unlimitedEnd = new();
        var ct = _unlimitedEnd.Token;
        while (recharge.Get(Lives) != null)
        {
            _qmx.SetParameter("global_lives", HasUnlimitedLives() ? -1 : CurrentLives);
            if (GetInfiniteTime() < 1)
                return;
            await loop.Delay(GetInfiniteTime(), ct);
        }
    }
}
