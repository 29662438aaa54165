namespace Core.Items;

/// <summary>Items at stake, such as the life of a running level. Counted apart from consumables.</summary>
[JsonPolymorph]
public sealed class TransientPack : CountPack
{
    public TransientPack() { }

    public TransientPack(ItemReference reference, int amount = 0) => (Reference, Amount) = (reference, amount);
}
