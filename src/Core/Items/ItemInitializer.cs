namespace Core.Items;

/// <summary>Gives a new player what the modules' configurations say.</summary>
public sealed class ItemInitializer(ItemManager items, List<AbstractItemConfig> configs) : IProfileInitializer
{
    public Type Record => typeof(ItemProfile);

    public void Initialize() =>
        items.Apply(
            new(TransactionType.Free, configs.SelectMany(config => config.InitialItems), TransactionSource.INITIAL)
        );
}
