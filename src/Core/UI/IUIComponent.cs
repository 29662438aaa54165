namespace Core.UI;

/// <summary>A part of the interface that can be shown and hidden.</summary>
public interface IUIComponent
{
    Task Show();
    Task Hide();
}
