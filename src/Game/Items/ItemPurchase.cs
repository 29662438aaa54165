namespace Game.Items;

public enum ItemPurchaseResult
{
    Bought,
    TooExpensive,

    /// <summary>The goods could not be granted, and the price was given back.</summary>
    Failed,
}

public static class ItemPurchase
{
    /// <summary>Spends a price and grants boosters, in two transactions that share their payload.</summary>
    public static ItemPurchaseResult BuyTrick(
        this ItemManager items,
        ItemConfig config,
        IPack price,
        IPack goods,
        string source
    )
    {
        var payload = PayloadGenerator.Generate();
        var type = config.GetType(price.Reference);
        if (!items.Apply(new(payload, type, price.Negate(), source)))
            return ItemPurchaseResult.TooExpensive;
        if (items.Apply(new(payload, type, goods, TransactionSource.TRICK_PURCHASE)))
            return ItemPurchaseResult.Bought;
        Log.Error($"[Items] {goods} cannot be granted, so its price is given back");
        items.Apply(new(payload, type, price, source));
        return ItemPurchaseResult.Failed;
    }
}
