using System.Numerics;

namespace Engine.Graphics;

/// <summary>Routes pointer events. The pressed element keeps the pointer until a scroll area takes over.</summary>
sealed class PointerRouter
{
    /// <summary>How far a press can move before it starts dragging the enclosing scroll area.</summary>
    const float DragThreshold = 20;

    readonly Canvas _canvas;
    Element? _held;
    MouseButton _button;
    Vector2 _start;
    bool _isDragging;

    public PointerRouter(Canvas canvas, Input input)
    {
        _canvas = canvas;
        input.Pointer += Route;
        input.Blocked += CancelPress;
        // The pointer is then on another part of the page.
        canvas.Resized += CancelPress;
    }

    void Route(PointerEvent e)
    {
        if (_held is { IsActive: false } or { IsUsable: false })
            CancelPress();
        var hit = _canvas.PickAt(e.At);
        _canvas.Pointer = e.At;
        _canvas.IsPointerOnControl = hit is Pressable { IsUsable: true, CanFocus: true };
        switch (e.Kind)
        {
            // Other buttons neither interrupt a press nor end it.
            case PointerKind.Down or PointerKind.Up when _held != null && e.Button != _button:
            case PointerKind.Down when hit?.AcceptsButton(e.Button) == false:
                break;

            case PointerKind.Down:
                CancelPress();
                _canvas.ShowsFocus = false;
                _canvas.Focus(hit is IKeyTarget && hit.IsUsable ? hit : null);
                if (hit is not { IsUsable: true })
                    return;
                _held = hit;
                _button = e.Button;
                _start = e.At;
                _isDragging = hit.TakesDrag || e.Button != MouseButton.Left;
                hit.OnPointer(e, inside: true);
                break;

            case PointerKind.Wheel:
                if ((FindScrollArea(hit) ?? hit) is { IsUsable: true } turned)
                    turned.OnPointer(e, inside: true);
                break;

            case PointerKind.Cancel:
                CancelPress();
                break;

            case PointerKind.Move
                when !_isDragging
                    && Vector2.Distance(_start, e.At) > DragThreshold
                    && (FindDragArea(_held, e.At - _start) ?? FindScrollArea(_held)) is { } area:
                CancelPress();
                (_held, _isDragging) = (area, true);
                area.OnPointer(new(PointerKind.Down, _start), inside: true);
                area.OnPointer(e, inside: true);
                break;

            case PointerKind.Up:
                var held = _held;
                _held = null;
                held?.OnPointer(e, inside: hit == held);
                break;

            default:
                if ((_held ?? hit) is { IsUsable: true } target)
                    target.OnPointer(_held == null ? e : e with { Button = _button }, inside: hit == target);
                break;
        }
    }

    void CancelPress()
    {
        var held = _held;
        _held = null;
        if (held is { IsDestroyed: false })
            held.OnPointer(new(PointerKind.Cancel, _start), inside: false);
    }

    static Element? FindDragArea(Element? from, Vector2 travel) =>
        from?.Object.FindInParents<IDragArea>() is Element { IsUsable: true } area
        && ((IDragArea)area).AcceptsDrag(travel)
            ? area
            : null;

    static ScrollArea? FindScrollArea(Element? from)
    {
        for (var at = from?.Object; at != null; at = at.Parent)
            if (at.Get<ScrollArea>() is { TakesDrag: true, IsUsable: true } area)
                return area;
        return null;
    }
}
