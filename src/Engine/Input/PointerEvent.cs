using System.Numerics;

namespace Engine;

/// <summary>A pointer event. The position is in design units of the view, with y pointing up.</summary>
/// <param name="Button">The button that went down or up. An element that is dragged also gets it with each move.</param>
public readonly record struct PointerEvent(
    PointerKind Kind,
    Vector2 At,
    float Wheel = 0,
    MouseButton Button = MouseButton.Left,
    KeyModifiers Modifiers = KeyModifiers.None
);
