namespace Core.Items;

/// <summary>A context whose items fly from named anchors.</summary>
public sealed class AnchorContext(Completion? animationSource = null) : TransactionContext(animationSource)
{
    readonly Dictionary<object, string> _anchors = [];

    /// <summary>Returns the anchor id under which views register a pack of this item.</summary>
    public static string AnchorOf(ItemReference item) => $"pack_{item}";

    public bool TryGetAnchor(object key, out string? anchorID) => _anchors.TryGetValue(key, out anchorID);

    public AnchorContext AddAnchor(object key, string anchorID)
    {
        _anchors[key] = anchorID;
        return this;
    }

    public AnchorContext AddItems(IEnumerable<ItemReference> items, string anchorID)
    {
        foreach (var item in items)
            AddAnchor(item, anchorID);
        return this;
    }

    /// <summary>Makes a granted pack fly from the view that shows it. Costs are ignored.</summary>
    public AnchorContext AddPack(IPack? pack) =>
        pack is CountPack { Amount: > 0 } or UnlimitedPack { Period: > 0 } or PermanentPack
            ? AddAnchor(pack.Reference, AnchorOf(pack.Reference))
            : this;

    public AnchorContext AddPacks(IEnumerable<IPack?> packs)
    {
        foreach (var pack in packs)
            AddPack(pack);
        return this;
    }
}
