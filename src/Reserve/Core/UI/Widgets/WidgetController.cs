namespace Core.UI;

/// <summary>The state that a controller gives to one widget.</summary>
public interface IWidgetSettings
{
    string ID { get; }
    WidgetState State { get; }
}

/// <inheritdoc cref="IWidgetSettings"/>
public sealed record WidgetSettings(string ID, WidgetState State) : IWidgetSettings;

/// <summary>Sets the states of widgets while its object is active.</summary>
public sealed class WidgetController(params IReadOnlyList<IWidgetSettings> settings) : Component, IWidgetController
{
    [Inject]
    readonly WidgetManager? _widgets = null;

    bool _isRegistered;

    public bool UpdateWidget(Widget widget)
    {
        if (settings.FirstOrDefault(setting => setting.ID == widget.ID) is not { } found)
            return false;
        widget.UpdateState(found.State);
        return true;
    }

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
