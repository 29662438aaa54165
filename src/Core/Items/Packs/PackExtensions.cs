namespace Core.Items;

public static class PackExtensions
{
    /// <summary>Turns a grant into a spend. What is owned for good stays so.</summary>
    public static IPack Negate(this IPack pack) => Times(pack, -1);

    public static IEnumerable<IPack> Negate(this IEnumerable<IPack> packs) => packs.Select(Negate);

    public static IPack Multiply(this IPack pack, int factor) => Times(pack, factor);

    public static IEnumerable<IPack> Multiply(this IEnumerable<IPack> packs, int factor) =>
        packs.Select(pack => pack.Multiply(factor));

    /// <summary>Rounds up.</summary>
    public static IPack Multiply(this IPack pack, float factor) => Times(pack, (decimal)factor);

    public static IEnumerable<IPack> Multiply(this IEnumerable<IPack> packs, float factor) =>
        packs.Select(pack => pack.Multiply(factor));

    /// <summary>Counts as single pieces, everything else as it is.</summary>
    public static List<IPack> Split(this IEnumerable<IPack> packs) =>
        [.. packs.SelectMany<IPack, IPack>(pack => pack is CountPack count ? Pieces(count) : [pack])];

    /// <summary>One pack for each item and kind: counts first, then times, then what is owned for good.</summary>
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

    /// <summary>Which of an item's pictures shows this pack: "unlimited_big".</summary>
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

    /// <summary>In decimals: 50 × 1.2 is 60, not a little more.</summary>
    static IPack Times(IPack pack, decimal factor) =>
        pack switch
        {
            CountPack count => count.With((int)Math.Ceiling(count.Amount * factor)),
            UnlimitedPack time => new UnlimitedPack(time.Reference, (long)Math.Ceiling(time.Period * factor)),
            PermanentPack => pack.Clone(),
            _ => throw new ArgumentOutOfRangeException(nameof(pack), pack, "Cannot be multiplied"),
        };
}
