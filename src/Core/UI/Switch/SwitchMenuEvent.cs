namespace Core.UI;

public sealed class SwitchMenuEvent(string type, bool isHomeTab = false) : Event(type)
{
    /// <summary>Sends every menu to its home tab.</summary>
    public const string RETURN_HOME = "SwitchMenuEvent.RETURN_HOME";

    /// <summary>A menu has completed a switch.</summary>
    public const string TAB_SWITCH = "SwitchMenuEvent.TAB_SWITCH";

    public bool IsHomeTab => isHomeTab;
}
