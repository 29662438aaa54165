namespace Core.UI;

/// <summary>Reports that the HUD is being shown or hidden, or that its modules changed.</summary>
public sealed class HUDEvent(string type) : Event(type)
{
    public const string SHOW_INITIATION = "HUDEvent.SHOW_INITIATION";
    public const string SHOW_COMPLETION = "HUDEvent.SHOW_COMPLETION";
    public const string HIDE_INITIATION = "HUDEvent.HIDE_INITIATION";
    public const string HIDE_COMPLETION = "HUDEvent.HIDE_COMPLETION";
    public const string WIDGET_INJECTED = "HUDEvent.WIDGET_INJECTED";
    public const string WIDGET_REJECTED = "HUDEvent.WIDGET_REJECTED";
}
