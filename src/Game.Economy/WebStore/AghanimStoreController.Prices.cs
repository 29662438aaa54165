using System.Globalization;

namespace Game.Economy.WebStore;

/// <summary>The advantage of the web store that is advertised.</summary>
public enum BenefitType
{
    Bonus = 0,
    Discount = 1,
}

public sealed partial class AghanimStoreController
{
    /// <summary>The tag that a benefit text shows as a coin.</summary>
    public const string CoinTag = "<sprite name=\"icon_coin\">";

    public AghanimStoreConfig Config => provider.Config;

    /// <summary>Whether the player has paid through either provider.</summary>
    public bool HasPurchases => Profile.Paylogs.Any(log => log.StoreId > PaymentStoreId.AppStore);

    public static string FormatPrice(int cents, CultureInfo? culture = null) =>
        (cents / 100m).ToString("0.00", culture ?? CultureInfo.InvariantCulture);

    public int GetPriceDiscountPercent() =>
        Profile.Paylogs.Any(log => log.StoreId == StoreId)
            ? Config.PriceDiscountPercent
            : Config.FirstPriceDiscountPercent;

    public int GetBonusForPurchase(IProduct? product) =>
        Config.DefaultConvertRewardsRate * (int)Math.Ceiling(store.GetUSDPrice(product));

    /// <summary>Returns the bonus as rich text, or the discount if there is no bonus.</summary>
    public string GetBenefitValue(IProduct? product) =>
        GetBonusForPurchase(product) is var bonus and not 0 ? $"+{bonus}{CoinTag}" : $"-{GetPriceDiscountPercent()}%";

    public BenefitType GetBenefitType() => HasPurchases ? BenefitType.Bonus : BenefitType.Discount;

    /// <summary>Returns the store's price text with the discounted amount.</summary>
    public string GetPrice(IProduct? product) =>
        ReplaceAmount(store.GetPrice(product), store.GetLocalizedPriceWithDiscount(product, GetPriceDiscountPercent()));

    /// <summary>Replaces the number in a price text, keeping its separators and its number of decimals.</summary>
    internal static string ReplaceAmount(string? text, int cents)
    {
        if (PriceFormatter.Number.Match(text ?? "") is not { Success: true, Value: var number })
            return FormatPrice(cents);

        // The last separator is a decimal mark unless a whole group of three digits follows it.
        var separators = number.Index().Where(pair => !char.IsDigit(pair.Item)).ToList();
        var tail = separators.Count == 0 ? 0 : number.Length - separators[^1].Index - 1;
        var decimals = tail <= 2 ? tail : 0;
        var isGrouped = separators.Count > (decimals > 0 ? 1 : 0);
        var format = new NumberFormatInfo
        {
            NumberDecimalDigits = decimals,
            NumberDecimalSeparator = decimals > 0 ? separators[^1].Item.ToString() : ".",
            NumberGroupSeparator = isGrouped ? separators[0].Item.ToString() : "",
        };
        return text!.Replace(number, Math.Max(0, cents / 100m).ToString("N", format));
    }
}
