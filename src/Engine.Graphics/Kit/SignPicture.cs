using System.Numerics;

namespace Engine.Graphics;

/// <summary>A flat symbol drawn in the ink of its background.</summary>
public sealed class SignPicture(Sign sign, float size = 60) : Element, IDrawn
{
    Sprite? _sprite;
    Ink _ink;

    public Sign Sign
    {
        get;
        set
        {
            field = value;
            _sprite = null;
        }
    } = sign;

    /// <summary>Whether to use the background's muted ink.</summary>
    public bool IsQuiet { get; init; }

    /// <summary>Whether the sign is mirrored in right-to-left languages.</summary>
    bool HasSide => Sign is Sign.Next or Sign.Help;

    public void Draw(Painter painter)
    {
        var ink = Object.FindInParents<IGround>()!.InkOn(painter.Theme, IsQuiet);
        if (_sprite == null || ink != _ink)
        {
            _ink = ink;
            _sprite = SignArt.Draw(
                Sign,
                (ink.Sign ?? ink.Letters).ToSkia(),
                size,
                ink.Rim.A > 0 ? ink.Rim.ToSkia() : null
            );
        }
        if (HasSide && Object.FindInParents<Canvas>()!.IsRightToLeft)
            painter.At = new Matrix3x2(-1, 0, 0, 1, Size.X, 0) * painter.At;
        painter.Draw(_sprite, Vector2.Zero, Size);
    }

    protected override Vector2 MeasureContent(float width) => new(size);
}
