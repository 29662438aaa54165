namespace Core.UI;

/// <summary>Adds or removes a module above everything except alerts.</summary>
public sealed class OverlayEvent(string type, IUIModuleInjection injection) : Event(type)
{
    public const string INJECT = "OverlayEvent.INJECT";
    public const string REJECT = "OverlayEvent.REJECT";

    public IUIModuleInjection Injection => injection;
}

/// <summary>Hosts the modules requested by <see cref="OverlayEvent"/>. Every scene with windows has one.</summary>
public sealed class Overlay : UIBase
{
    /// <summary>The id of the overlay's slot.</summary>
    public const string Root = "overlay";

    protected override Element Build() => new UIModuleRoot(Root, new Element());

    [EventHandler(OverlayEvent.INJECT)]
    void OnInject(OverlayEvent e) => Modules.Inject(e.Injection).Forget();

    [EventHandler(OverlayEvent.REJECT)]
    void OnReject(OverlayEvent e) => Modules.Reject(e.Injection);
}
