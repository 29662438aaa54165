using System.Numerics;

namespace Core.Items;

/// <summary>What the pictures of a change share: who grants tells where items fly from, balances wait until they have landed.</summary>
/// <param name="animationSource">Nothing flies before this.</param>
public class TransactionContext(Completion? animationSource = null)
{
    readonly Dictionary<ItemReference, List<Completion>> _packSources = [];
    readonly Dictionary<ItemReference, Vector3> _packTargets = [];

    public Completion? AnimationSource => animationSource;

    /// <summary>One more thing to wait for before the item's balance changes on the screen.</summary>
    public void AddAnimationSource(ItemReference item, Completion completion)
    {
        if (!_packSources.TryGetValue(item, out var sources))
            _packSources[item] = sources = [];
        sources.Add(completion);
    }

    /// <summary>None when the item has nothing to wait for.</summary>
    public IEnumerable<Task>? GetAnimationSources(ItemReference item) =>
        _packSources.GetValueOrDefault(item)?.Select(source => source.AsTask());

    /// <summary>Ends when everything of the item has landed.</summary>
    public Task GetAnimationSource(ItemReference item) => Task.WhenAll(GetAnimationSources(item) ?? []);

    /// <summary>Where the item lands.</summary>
    public void AddTarget(ItemReference item, Vector3 point) => _packTargets[item] = point;

    public bool TryGetTarget(ItemReference item, out Vector3 point) => _packTargets.TryGetValue(item, out point);
}

/// <summary>Items fly from named places of the screen.</summary>
public sealed class AnchorContext(Completion? animationSource = null) : TransactionContext(animationSource)
{
    readonly Dictionary<object, string> _anchors = [];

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

    /// <summary>From where the pack itself is shown. Only what is granted flies.</summary>
    public AnchorContext AddPack(IPack? pack) =>
        pack is CountPack { Amount: > 0 } or UnlimitedPack { Period: > 0 } or PermanentPack
            ? AddAnchor(pack.Reference, $"pack_{pack.Reference}")
            : this;

    public AnchorContext AddPacks(IEnumerable<IPack?> packs)
    {
        foreach (var pack in packs)
            AddPack(pack);
        return this;
    }
}

/// <summary>Items fly from one point of the interface.</summary>
public sealed class PositionTransactionContext(Vector3 position, Completion? animationSource = null)
    : TransactionContext(animationSource)
{
    public Vector3 Position => position;
}

/// <summary>Items fly from one point of the level.</summary>
public sealed class WorldPositionTransactionContext(Vector3 position, Completion? animationSource = null)
    : TransactionContext(animationSource)
{
    public Vector3 Position => position;
}
