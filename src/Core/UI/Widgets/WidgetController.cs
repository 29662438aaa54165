namespace Core.UI;

/// <summary>Sets the states of widgets while its object is active.</summary>
public sealed class WidgetController(IReadOnlyDictionary<string, WidgetState> settings) : Component, IWidgetController
{
    [Inject]
    readonly WidgetManager? _widgets = null;

    bool _isRegistered;

    public WidgetState? StateOf(string widgetID) => settings.TryGetValue(widgetID, out var state) ? state : null;

    protected override void Enabled()
    {
        if (_widgets == null || _isRegistered)
            return;
        _isRegistered = true;
        _widgets.Register(this);
    }

    protected override void Disabled()
    {
        _isRegistered = false;
        _widgets?.Unregister(this);
    }

    [Inject]
    void Join()
    {
        if (IsActive)
            Enabled();
    }
}
