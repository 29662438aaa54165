namespace Game.Widgets;

/// <summary>Tracks the widget providers of one HUD.</summary>
public class WidgetDisplayManager : IWidgetDisplayManager
{
    [Inject]
    readonly EventDispatcher _dispatcher = null!;
    readonly HashSet<IWidgetProvider> _providers = [];

    public void Register(IWidgetProvider provider)
    {
        if (!_providers.Add(provider))
            return;
        OnRegister(provider);
        _dispatcher.Dispatch(new WidgetProviderEvent(WidgetProviderEvent.REGISTERED, provider));
    }

    public void Unregister(IWidgetProvider provider)
    {
        if (!_providers.Remove(provider))
            return;
        OnUnregister(provider);
        _dispatcher.Dispatch(new WidgetProviderEvent(WidgetProviderEvent.UNREGISTERED, provider));
    }

    public IEnumerable<UIModuleInjection> GetWidgets() => _providers.SelectMany(provider => provider.GetWidgets());

    protected virtual void OnRegister(IWidgetProvider provider) { }

    protected virtual void OnUnregister(IWidgetProvider provider) { }
}

public sealed class WidgetProviderEvent(string type, IWidgetProvider provider) : Event(type)
{
    public const string REGISTERED = "WidgetProviderEvent.REGISTERED";
    public const string UNREGISTERED = "WidgetProviderEvent.UNREGISTERED";

    public IWidgetProvider WidgetProvider => provider;
}
