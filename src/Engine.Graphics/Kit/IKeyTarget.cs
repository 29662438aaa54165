namespace Engine.Graphics;

/// <summary>An element that does something with the keyboard while it is focused.</summary>
public interface IKeyTarget
{
    /// <returns>False leaves the key to moving the focus on.</returns>
    bool OnKey(Key key);

    void OnTyped(string text) { }
    void OnFocus(bool isFocused) { }
}
