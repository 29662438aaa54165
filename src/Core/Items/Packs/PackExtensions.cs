namespace Core.Items;

public static class PackExtensions
{
    /// <summary>Turns a grant into a cost. Permanent packs are unchanged.</summary>
    public static IPack Negate(this IPack pack) => Times(pack, -1);

    public static IEnumerable<IPack> Negate(this IEnumerable<IPack> packs) => packs.Select(Negate);

    public static IPack Multiply(this IPack pack, int factor) => Times(pack, factor);

    public static IEnumerable<IPack> Multiply(this IEnumerable<IPack> packs, int factor) =>
        packs.Select(pack => pack.Multiply(factor));

    /// <summary>Multiplies the quantity, rounding up.</summary>
    public static IPack Multiply(this IPack pack, float factor) => Times(pack, (decimal)factor);

    public static IEnumerable<IPack> Multiply(this IEnumerable<IPack> packs, float factor) =>
        packs.Select(pack => pack.Multiply(factor));

    /// <summary>Splits count packs into packs of 1 and keeps all others.</summary>
    public static List<IPack> Split(this IEnumerable<IPack> packs) =>
        [.. packs.SelectMany<IPack, IPack>(pack => pack is CountPack count ? Pieces(count) : [pack])];

    /// <summary>Merges packs by item and kind, ordered as counts, unlimited time, permanent items.</summary>
    public static List<IPack> Group(this IEnumerable<IPack> packs)
    {
        var all = packs.ToList();
        return
        [
            .. Transaction.Merge(all.OfType<ConsumablePack>()),
            .. Transaction.Merge(all.OfType<TransientPack>()),
            .. Transaction.Merge(all.OfType<UnlimitedPack>()),
            .. all.OfType<PermanentPack>(),
        ];
    }

    /// <summary>Returns the id of the sprite variant for this kind of pack, such as "unlimited_big".</summary>
    public static string FormatSpriteData(this IPack? pack, string spriteID)
    {
        var kind = pack switch
        {
            TransientPack => "transient",
            UnlimitedPack => "unlimited",
            PermanentPack => "permanent",
            _ => null,
        };
        return kind == null ? spriteID
            : spriteID == "" ? kind
            : $"{kind}_{spriteID}";
    }

    static IEnumerable<IPack> Pieces(CountPack count) =>
        Enumerable.Range(0, Math.Max(0, count.Amount)).Select(_ => count.With(1));

    /// <summary>Ignores the error of a factor such as 1/15, which has only seven digits.</summary>
    static decimal RoundUp(decimal product) => Math.Ceiling(product - Math.Min(Math.Abs(product) / 1_000_000, 0.01m));

    /// <summary>Multiplies in decimal arithmetic, so that 50 × 1.2 rounds up to 60 and not 61.</summary>
    static IPack Times(IPack pack, decimal factor) =>
        pack switch
        {
            CountPack count => count.With((int)RoundUp(count.Amount * factor)),
            UnlimitedPack time => new UnlimitedPack(time.Reference, (long)RoundUp(time.Period * factor)),
            PermanentPack => pack.Clone(),
            _ => throw new ArgumentOutOfRangeException(nameof(pack), pack, "Cannot be multiplied"),
        };
}
