using Engine.Graphics;

namespace Game.Identity;

/// <summary>Shows an avatar inside a frame. An item that does not exist leaves its picture empty.</summary>
public sealed class AvatarView : Element
{
    readonly Picture _avatar = new(),
        _frame = new();

    public AvatarView(float side = 120)
    {
        FixedSize = new(side);
        Add([_avatar, _frame]);
    }

    public void Show(ItemReference? avatar, ItemReference? frame)
    {
        _avatar.Sprite = avatar?.LoadItemIcon();
        _frame.Sprite = frame?.LoadItemIcon();
    }
}
