namespace Core.Items;

/// <summary>Grants a new player the initial items of all item configurations.</summary>
public sealed class ItemInitializer(ItemManager items, List<AbstractItemConfig> configs) : IProfileInitializer
{
    public Type Record => typeof(ItemProfile);

    public void Initialize() =>
        items.Apply(
            new(TransactionType.Free, configs.SelectMany(config => config.InitialItems), TransactionSource.INITIAL)
        );
}
