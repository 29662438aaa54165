using Engine.Graphics;

namespace Core.UI;

/// <summary>Gives an alert the picture of a lost connection.</summary>
public sealed class NoConnectionAlertIcon()
    : UIModuleInjection(nameof(NoConnectionIcon), "Content", "icon", int.MaxValue);

public sealed class NoConnectionIcon : UIModule
{
    protected override Element Build() => new Picture(IconArt.NoConnection, 240);
}
