namespace Game.Meta.LiveOps;

/// <summary>Keeps a run's items in its own record, and out of the item analytics.</summary>
public class LiveEventItemProvider(LiveEventModel model) : AbstractItemProvider, IEventListener
{
    public override string Name => model.ID;
    public override IEnumerable<ItemReference> Items => model.Items;
    public override IEnumerable<ItemReference> Consumable => Items;
    public override IEnumerable<ItemReference> Untracked => Items;
    public bool IsListenerKilled => model.IsDisposed;

    protected override ItemProfile Profile => model.Record.ItemProfile;
}
