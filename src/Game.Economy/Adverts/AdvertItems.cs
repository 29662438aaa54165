using Game.Items;

namespace Game.Economy.Adverts;

/// <summary>The items that change how adverts are shown.</summary>
public sealed class AdvertItems
{
    internal static readonly Item NoAdsItem = GameItems.Create(
        "6f2b8d41c7a94e35b0d91c5e7a3f8264",
        "No ads",
        AdvertArt.NoAds
    );
    internal static readonly Item TokenItem = GameItems.Create(
        "d83a17e6529b4c70a4f6e09b2c5d7318",
        "Advert token",
        AdvertArt.Token
    );

    /// <summary>Switches interstitials off, for a time or for good.</summary>
    public ItemReference NoAds => NoAdsItem.Reference;

    /// <summary>Pays for a reward in place of an advert.</summary>
    public ItemReference Token => TokenItem.Reference;
}

sealed class AdvertItemProvider(AdvertItems config) : AbstractItemProvider
{
    public override IEnumerable<ItemReference> Items => [config.NoAds, config.Token];
    public override IEnumerable<ItemReference> Consumable => [config.Token];
    public override IEnumerable<ItemReference> Unlimited => [config.NoAds];
    public override IEnumerable<ItemReference> Permanent => [config.NoAds];
}
