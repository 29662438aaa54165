using System.Numerics;

namespace Engine.Graphics;

/// <summary>
/// Shows and sets the position of a <see cref="ScrollArea"/>. By default it lies along the trailing or bottom edge of
/// its parent. It is hidden while the content fits.
/// </summary>
public sealed class ScrollBar : Element, IDrawn
{
    /// <summary>The width that takes the pointer. The bar is drawn narrower.</summary>
    public const float Thickness = 36;

    const float MinThumbLength = 72;

    static readonly Sprite Pill = KitArt.ScrollPill;

    readonly ScrollArea _area;
    readonly float _scale;

    /// <summary>While dragging, the distance from the start of the thumb to the pointer.</summary>
    float? _grip;

    public ScrollBar(ScrollArea area, float scale = 1)
    {
        _scale = scale;
        _area = area;
        Place = area.IsSideways
            ? Place.Bottom(Thickness * scale)
            : new(Vector2.UnitX, Vector2.One, new(1, 0.5f), Vector2.Zero, new(Thickness * scale, 0));
    }

    public override bool BlocksPointer => _area.MaxOffset > 0;
    public override bool TakesDrag => true;

    float Length => Along(Size);
    float Visible => Along(_area.Size);
    float ThumbLength =>
        Math.Min(Length, Math.Max(MinThumbLength * _scale, Length * Visible / (Visible + _area.MaxOffset)));
    float ThumbStart => (1 - _area.Position) * (Length - ThumbLength);
    bool IsMirrored => _area.IsSideways && Object.FindInParents<Canvas>()!.IsRightToLeft;

    public override void OnPointer(in PointerEvent e, bool inside)
    {
        switch (e.Kind)
        {
            case PointerKind.Down when !_area.IsLocked:
                var offset = DistanceOf(e.At) - ThumbStart;
                _grip = offset >= 0 && offset <= ThumbLength ? offset : ThumbLength / 2;
                DragTo(e.At);
                break;
            case PointerKind.Move when !_area.IsLocked:
                DragTo(e.At);
                break;
            case PointerKind.Up or PointerKind.Cancel:
                _grip = null;
                break;
            case PointerKind.Wheel:
                _area.OnPointer(e, inside);
                break;
        }
    }

    public void Draw(Painter painter)
    {
        if (_area.MaxOffset <= 0)
            return;
        var theme = painter.Theme;
        var start = IsMirrored ? Length - ThumbStart - ThumbLength : ThumbStart;
        DrawPill(painter, 0, Length, theme.Groove.ToColor().Fade(0.6f));
        DrawPill(painter, start, ThumbLength, (_grip == null ? theme.Quiet : theme.Accent).ToColor());
    }

    void DrawPill(Painter painter, float start, float length, Color color)
    {
        var width = Pill.Size.X * _scale;
        var inset = (Thickness * _scale - width) / 2;
        var before = painter.At;
        painter.At = Matrix3x2.CreateTranslation(_area.IsSideways ? new(start, inset) : new(inset, start)) * before;
        painter.DrawNineSlice(Pill, _area.IsSideways ? new(length, width) : new(width, length), color);
        painter.At = before;
    }

    void DragTo(Vector2 point)
    {
        if (_grip is not { } grip || Length <= ThumbLength)
            return;
        _area.Velocity = 0;
        _area.Position = 1 - (DistanceOf(point) - grip) / (Length - ThumbLength);
    }

    /// <summary>Returns how far along the bar a view point is, from the end at which the content starts.</summary>
    float DistanceOf(Vector2 point)
    {
        Matrix3x2.Invert(ToView, out var toLocal);
        var distance = Along(Vector2.Transform(point, toLocal));
        return _area.IsSideways && !IsMirrored ? distance : Length - distance;
    }

    float Along(Vector2 size) => _area.IsSideways ? size.X : size.Y;
}
