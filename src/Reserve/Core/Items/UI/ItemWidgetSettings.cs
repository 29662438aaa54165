namespace Core.Items;

/// <summary>The state that a widget controller gives to the counter of an item.</summary>
public sealed record ItemWidgetSettings(ItemReference Item, WidgetState State) : IWidgetSettings
{
    public string ID => Item.ToString();
}
