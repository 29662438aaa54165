namespace Core.UI;

/// <summary>Creates interface components on the canvases of the current scene and returns them to the pool.</summary>
public interface IUIManager
{
    /// <summary>Returns the element that holds a layer, or <c>null</c> between scenes.</summary>
    Element? GetCanvasTransform(UILayer layer);

    /// <summary>Makes an <see cref="ISingleInstance"/> component the result of every request for its class.</summary>
    void Register(IUIComponent component);

    void Unregister(IUIComponent component);

    /// <summary>Creates an inactive component on top of the layer.</summary>
    /// <returns>The component, or <c>null</c> after logging why it could not be created.</returns>
    T? CreateUI<T>(string? template, UILayer layer)
        where T : class;

    /// <inheritdoc cref="CreateUI{T}(string, UILayer)"/>
    T? CreateUI<T>(UILayer layer)
        where T : UIBase;

    /// <summary>Returns the component to its pool.</summary>
    void RemoveUI(UIBase ui);
}

/// <summary>Marks a component of which only one instance may be registered.</summary>
interface ISingleInstance;
