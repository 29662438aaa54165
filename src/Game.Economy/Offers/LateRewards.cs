using Newtonsoft.Json;

namespace Game.Economy.Offers;

/// <summary>What an order is worth if the store delivers it after its offer has ended.</summary>
/// <param name="Timestamp">When the offer ended, in Unix seconds.</param>
public sealed record LateReward(
    [property: JsonProperty("Reward")] Reward Reward,
    [property: JsonProperty("Timestamp")] long Timestamp
);

/// <summary>Takes the orders of ended offers whose goods are not in their store product, such as a track's gold.</summary>
sealed class LateRewardPayer(
    IProfileManager profiles,
    InventoryManager inventory,
    RewardManager rewards,
    IActionQueue queue,
    IGameStateManager states
)
{
    IReadOnlyDictionary<string, LateReward> LateRewards => profiles.Get<OfferProfile>().LateRewards;

    /// <summary>Returns the part of a pack that the product does not bring by itself.</summary>
    static IPack Missing(IPack pack, Product product) =>
        pack is ConsumablePack counted
            ? new ConsumablePack(pack.Reference, Math.Max(0, counted.Amount - product.Evaluate(pack.Reference)))
            : pack;

    bool Pay(string offerID, Purchase order)
    {
        if (!LateRewards.TryGetValue(offerID, out var owed))
            return false;
        Log.Info($"[Offer] {offerID} - {order.Product.ID} was delivered after the end");
        var missing = owed.Reward.Packs.Select(pack => Missing(pack, order.Product)).Where(pack => !pack.Empty);
        var reward = OfferPurchase.CreateReward(
            Reward.Of(missing),
            TransactionType.Paid,
            order.Payload,
            TransactionSource.OFFER
        );
        rewards.Store(reward);

        // A new game state shows all pending rewards by itself.
        if (!reward.Rewards[0].IsEmpty && !states.IsSwitching)
            queue.Enqueue(RewardsActionPriorities.RestoreRewards, new RewardsQueueAction(reward));
        return true;
    }

    // Runs before the pending rewards are queued.
    [EventHandler(GameStateEvent.CHANGED, priority: -2)]
    [EventHandler(OfferEvent.DISPOSE)]
    void Register()
    {
        if (!profiles.IsActive || !inventory.IsReady)
            return;
        foreach (var offerID in LateRewards.Keys)
            inventory.AddHandler(new Handler(offerID, this));
    }

    sealed record Handler(string ID, LateRewardPayer Payer) : IInventoryHandler
    {
        /// <summary>After a running offer, which can have the same ID once the old record is erased.</summary>
        public int Priority => 1;

        public bool Handle(Purchase purchase) => Payer.Pay(ID, purchase);
    }
}
