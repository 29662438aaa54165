namespace Core.Fly;

/// <summary>Reacts to the landing of every item of the given configurations.</summary>
public class FlyItemsReaction(params IReadOnlyList<AbstractItemConfig> itemConfigs) : FlyReactionBase
{
    protected override IEnumerable<ItemReference> Items => itemConfigs.SelectMany(config => config.Items);
}
