namespace Game.Widgets;

public interface IWidgetDisplayManager
{
    void Register(IWidgetProvider provider);
    void Unregister(IWidgetProvider provider);
    IEnumerable<UIModuleInjection> GetWidgets();
}
