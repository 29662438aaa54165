namespace Core.UI;

/// <summary>A part of the screen that comes and goes.</summary>
public interface IUIComponent
{
    Task Show();
    Task Hide();
}
