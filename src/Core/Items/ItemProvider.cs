namespace Core.Items;

/// <summary>Provides the base game's items.</summary>
public sealed class ItemProvider(List<ItemConfig> configs) : AbstractItemProvider
{
    public override IEnumerable<ItemReference> Items => configs.SelectMany(config => config.Items);
    public override IEnumerable<ItemReference> Consumable => Items;
    protected override IEnumerable<RechargeableConfig> Rechargeables =>
        configs.SelectMany(config => config.Rechargeables);
}
