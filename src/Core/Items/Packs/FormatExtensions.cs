using System.Globalization;

namespace Core.Items;

/// <summary>Options for formatting the quantity of a pack.</summary>
[Flags]
public enum Format
{
    None = 0,

    /// <summary>"1 500"</summary>
    DigitGrouping = 1,

    /// <summary>"1.5k"</summary>
    ShortLiteral = 2,

    /// <summary>"+1 500". Equal to the combination of the two flags above.</summary>
    PrefixPlus = 3,

    /// <summary>An amount of 1 gives an empty text.</summary>
    ExcludeOne = 4,
}

public static class FormatExtensions
{
    /// <summary>Formats the pack's quantity. Permanent packs have none.</summary>
    public static string Format(this IPack? pack, Format format)
    {
        if (format.HasFlag(Items.Format.ExcludeOne) && pack is CountPack { Amount: 1 })
            return "";
        var text = pack switch
        {
            CountPack count when format.HasFlag(Items.Format.DigitGrouping) => FormatDigitGrouping(count.Amount),
            CountPack count when format.HasFlag(Items.Format.ShortLiteral) => FormatShortLiteral(count.Amount),
            CountPack count => count.Amount.ToString(CultureInfo.InvariantCulture),
            UnlimitedPack time => Time.Format(time.Period, TimeFormat.d_h_m_s_short, ":"),
            _ => "",
        };
        return format.HasFlag(Items.Format.PrefixPlus) ? "+" + text : text;
    }

    /// <summary>"1 234 567"</summary>
    public static string FormatDigitGrouping(int amount) => amount.ToNumberGroups();

    /// <summary>"999", "1.2k", "3M"; rounded towards zero.</summary>
    public static string FormatShortLiteral(int amount)
    {
        var size = Math.Abs((long)amount);
        if (size < 1000)
            return amount.ToString(CultureInfo.InvariantCulture);
        var (unit, letter) = size > 999_999 ? (1_000_000, "M") : (1000, "k");
        var tenths = size * 10 / unit % 10;
        return $"{amount / unit}{(tenths == 0 ? "" : $".{tenths}")}{letter}";
    }
}
