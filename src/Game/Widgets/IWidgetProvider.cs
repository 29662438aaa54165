namespace Game.Widgets;

/// <summary>A feature that provides widgets for the HUD.</summary>
public interface IWidgetProvider
{
    IEnumerable<UIModuleInjection> GetWidgets();
}
