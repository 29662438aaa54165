using Engine.Graphics;

namespace Core.UI;

/// <summary>Adds the "no connection" icon to an alert.</summary>
public sealed class NoConnectionAlertIcon()
    : UIModuleInjection(nameof(NoConnectionIcon), "Content", "icon", int.MaxValue);

public sealed class NoConnectionIcon : UIModule
{
    protected override Element Build() => new Picture(IconArt.NoConnection, 240);
}
