namespace Core.Items;

/// <summary>Shows the main icon of an item.</summary>
public sealed class ItemView : Element
{
    readonly Picture _image;

    public ItemView(float width = 0)
    {
        _image = new(null, width);
        Add(_image);
    }

    public ItemReference Item
    {
        set => _image.Sprite = value.LoadItemIcon();
    }

    public Task Initialize(ItemReference item)
    {
        Item = item;
        return Task.CompletedTask;
    }
}
