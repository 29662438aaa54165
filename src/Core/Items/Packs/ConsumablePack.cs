namespace Core.Items;

/// <summary>A number of items that the player can spend.</summary>
[JsonPolymorph]
public sealed class ConsumablePack : CountPack
{
    public ConsumablePack() { }

    public ConsumablePack(ItemReference reference, int amount = 0) => (Reference, Amount) = (reference, amount);

    public static implicit operator int(ConsumablePack pack) => pack.Amount;

    public static implicit operator ItemReference(ConsumablePack pack) => pack.Reference;
}
