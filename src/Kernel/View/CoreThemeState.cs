namespace Kernel.View;

public enum CoreThemeType
{
    Light,
    Dark,
}

/// <summary>The theme in which a level is shown.</summary>
public interface ICoreThemeState
{
    CoreThemeType Theme { get; }
    bool IsDark { get; }
}

/// <summary>Follows the player's theme, before any view of the level reacts to a change.</summary>
public sealed class CoreThemeState : ICoreThemeState, IInitialize
{
    [Inject(Optional = true)]
    readonly IUIThemeManager? _themes = null;

    public CoreThemeType Theme { get; private set; }
    public bool IsDark => Theme == CoreThemeType.Dark;

    [EventHandler(UIThemeEvent.CHANGED, priority: int.MinValue)]
    public void Initialize() => Theme = _themes?.IsDark == true ? CoreThemeType.Dark : CoreThemeType.Light;
}
