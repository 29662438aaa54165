namespace Core.UI;

/// <summary>Brings a part of a feature over everything but alerts, or takes it away.</summary>
public sealed class OverlayEvent(string type, UIModuleInjection injection) : Event(type)
{
    public const string INJECT = "OverlayEvent.INJECT";
    public const string REJECT = "OverlayEvent.REJECT";

    public UIModuleInjection Injection => injection;
}

/// <summary>Every scene that shows windows has one.</summary>
public sealed class Overlay : UIBase
{
    /// <summary>The slot, for injections.</summary>
    public const string Root = "overlay";

    protected override Element Build() => new UIModuleRoot(Root, new Element());

    [EventHandler(OverlayEvent.INJECT)]
    void OnInject(OverlayEvent e) => Modules.Inject(e.Injection).Forget();

    [EventHandler(OverlayEvent.REJECT)]
    void OnReject(OverlayEvent e) => Modules.Reject(e.Injection);
}
