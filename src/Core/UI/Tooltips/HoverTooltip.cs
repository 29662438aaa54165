using System.Numerics;
using Engine.Graphics;

namespace Core.UI;

/// <summary>
/// Explains its element while the pointer rests on it. A press ends that until the pointer has left, and a tooltip that
/// is already open stays.
/// </summary>
/// <param name="text">Returns the text, which may be empty.</param>
public sealed class HoverTooltip(Func<LocalizationText> text) : Component
{
    const float Delay = 0.5f;

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly Loop _loop = null!;

    Vector2 _pointer = -Vector2.One;
    float _rested;
    bool _isPressed;
    TooltipModel? _shown;

    protected override void Enabled() => _loop.Input.Pointer += OnPointer;

    protected override void Disabled()
    {
        _loop.Input.Pointer -= OnPointer;
        Hide();
    }

    protected override void Update(float dt)
    {
        if (_isPressed || _shown != null || !Object.Get<Element>()!.Covers(_pointer))
            return;
        _rested += _loop.Frame.UnscaledDelta;
        if (_rested >= Delay && !_tooltips.IsAnyShown && IsOnTop())
            Show();
    }

    void OnPointer(PointerEvent e)
    {
        _isPressed |= e.Kind == PointerKind.Down;
        if (e.At != _pointer)
            _rested = 0;
        _pointer = e.At;
        var isInside = Object.Get<Element>()!.Covers(e.At);
        _isPressed &= isInside;
        if (!isInside || _isPressed)
            Hide();
    }

    bool IsOnTop()
    {
        for (var hit = Object.FindInParents<Canvas>()!.PickAt(_pointer)?.Object; hit != null; hit = hit.Parent)
            if (hit == Object)
                return true;
        return false;
    }

    void Show()
    {
        var words = text();
        if (!words.IsValid)
            return;
        var parameters = new TooltipParameters(Object, TooltipPosition.Auto) { Timeout = 0, PLaySoundOnShow = false };
        _shown = TooltipModel.CreateTextTooltip(parameters, words);
        _tooltips.Show(_shown);
    }

    void Hide()
    {
        _shown?.Parameters.TimeoutCompletionSource.TrySet();
        _shown = null;
        _rested = 0;
    }
}
