namespace Core.UI;

/// <summary>Makes its children clickable as a whole. Registered as a listener, it also answers Escape.</summary>
public class ClickHandler : Pressable, EventSystemContainer.IBackButtonListener
{
    public ClickHandler(Action? clicked = null) => Clicked = clicked;

    public void OnBackButton() => Click();
}
