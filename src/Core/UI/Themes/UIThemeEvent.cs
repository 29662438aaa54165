namespace Core.UI;

public static class UIThemeEvent
{
    public const string CHANGED = "UIThemeEvent.CHANGED";
}
