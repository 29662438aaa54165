namespace Engine.Graphics;

/// <summary>An element that handles keyboard input while it has focus.</summary>
public interface IKeyTarget
{
    /// <returns><c>false</c> to leave the key to focus navigation.</returns>
    bool OnKey(Key key);

    void OnTyped(string text) { }
    void OnFocus(bool isFocused) { }
}
