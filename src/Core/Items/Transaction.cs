namespace Core.Items;

/// <summary>Packs that are granted and spent together or not at all.</summary>
public sealed class Transaction
{
    public Transaction(TransactionType type, IPack pack, string source, TransactionContext? context = null)
        : this(PayloadGenerator.Generate(), type, pack, source, context) { }

    public Transaction(
        string payload,
        TransactionType type,
        IPack pack,
        string source,
        TransactionContext? context = null
    )
        : this(payload, type, [], source, context) => Packs = [pack];

    public Transaction(
        TransactionType type,
        IEnumerable<IPack> packs,
        string source,
        TransactionContext? context = null
    )
        : this(PayloadGenerator.Generate(), type, packs, source, context) { }

    public Transaction(
        string payload,
        TransactionType type,
        IEnumerable<IPack> packs,
        string source,
        TransactionContext? context = null
    )
    {
        Payload = payload;
        Type = type;
        Packs = Merge(packs);
        Source = source;
        Context = context ?? new();
    }

    /// <summary>The unique id of the transaction.</summary>
    public string Payload { get; }
    public TransactionType Type { get; }
    public IReadOnlyList<IPack> Packs { get; }
    public string Source { get; }
    public TransactionContext Context { get; }
    public bool Empty => Packs.All(pack => pack is null or { Empty: true });

    /// <summary>Merges packs by item and kind, in order of first appearance.</summary>
    public static List<IPack> Merge(IEnumerable<IPack?> packs)
    {
        var merged = new List<IPack>();
        foreach (var pack in packs)
        {
            if (pack == null)
                continue;
            IPack? sum = null;
            var at = merged.FindIndex(known => known.Merge(pack, out sum));
            if (at < 0)
                merged.Add(pack);
            else
                merged[at] = sum!;
        }
        return merged;
    }
}
