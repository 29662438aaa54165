using System.Numerics;

namespace Engine.Graphics;

/// <summary>A square button with one sign.</summary>
public class SquareButton : Pressable, IDrawn, IGround
{
    readonly Sprite[] _faces;
    readonly SignPicture _sign;
    readonly Tone _tone;
    readonly float _side;

    public SquareButton(Sign sign, Action? clicked = null, Tone? tone = null, float side = 104)
    {
        _side = side;
        Clicked = clicked;
        _tone = tone ?? Theme.Brand;
        _faces =
        [
            .. Enum.GetValues<ButtonLook>().Select(stand => new Sprite(theme => KitArt.Square(theme, _tone, stand))),
        ];
        Add(_sign = new SignPicture(sign, side * 0.58f) { Place = Upright });
    }

    public Sign Sign
    {
        get => _sign.Sign;
        set => _sign.Sign = value;
    }

    Place Upright => Place.Center(0, 0, 0, _side * 0.055f);

    public Ink InkOn(Theme theme, bool isQuiet) => IsUsable ? _tone.SignInk : new(theme.Quiet.ToColor());

    public void Draw(Painter painter) =>
        painter.Draw(_faces[(int)(IsUsable ? Stand : ButtonLook.Off)], Vector2.Zero, Size);

    protected override void OnStand() => _sign.Place = Stand == ButtonLook.Down ? Place.Center() : Upright;

    protected override Vector2 MeasureContent(float width) => new(_side);
}
