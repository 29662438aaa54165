namespace Core.UI;

/// <summary>A state view with a light and a dark value per state. Inject it, so that it follows the theme.</summary>
public abstract class ThemeStateView<T> : StateView<(T Light, T? Dark)>, IEventListener
{
    readonly SceneObject _target;

    /// <summary>Is <c>null</c> until injection. Until then, the light values are shown.</summary>
    [Inject]
    readonly IUIThemeManager? _themes = null;

    (T Light, T? Dark)? _currentData;

    protected ThemeStateView(SceneObject target)
        : base(static _ => { }, target) => _target = target;

    public bool IsListenerKilled => _target.IsDestroyed;

    protected abstract void Show(T value);

    protected override void Apply((T Light, T? Dark) value)
    {
        _currentData = value;
        Refresh();
    }

    [EventHandler(UIThemeEvent.CHANGED)]
    void Refresh()
    {
        if (_currentData is var (light, dark))
            Show(_themes?.IsDark == true ? dark ?? light : light);
    }
}

/// <inheritdoc/>
public sealed class ThemeStateViewImage(Picture target) : ThemeStateView<Sprite?>(target.Object)
{
    /// <summary>Whether the picture takes the size of each sprite.</summary>
    public bool SetNativeSize { get; init; }

    protected override void Show(Sprite? value)
    {
        target.Sprite = value;
        if (SetNativeSize)
            target.SetNativeSize();
    }
}

/// <inheritdoc/>
public sealed class ThemeStateViewTextMaterial(Label target) : ThemeStateView<Ink?>(target.Object)
{
    protected override void Show(Ink? value) => target.Ink = value;
}
