using System.Numerics;

namespace Engine.Graphics;

/// <summary>A raised title plate, for example of a window or a level.</summary>
public sealed class Plate : Element, IDrawn, IGround
{
    readonly Label _label;
    Sprite _face = null!;

    public Plate(TextKey key = default, Tone? tone = null)
    {
        Tone = tone ?? Theme.Brand;
        Add(_label = new Label(key, TextKind.Heading) { MaxLines = 1, Place = Place.Fill(50, 0, 50, 12) });
    }

    public Tone Tone
    {
        get;
        set
        {
            field = value;
            _face = KitArt.Plate(value);
        }
    }

    public void Set(TextKey key, params object[] arguments) => _label.Set(key, arguments);

    /// <inheritdoc cref="TextKey.Literal"/>
    public void SetLiteral(string? text, params object[] arguments) => _label.SetLiteral(text, arguments);

    public Ink InkOn(Theme theme, bool isQuiet) => Tone.Ink;

    public void Draw(Painter painter) => painter.DrawNineSlice(_face, Size);

    protected override Vector2 MeasureContent(float width) =>
        new(Math.Clamp(_label.Measure(width).X + 120, 420, 640), 116);
}
