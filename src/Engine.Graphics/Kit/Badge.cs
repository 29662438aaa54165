using System.Numerics;

namespace Engine.Graphics;

/// <summary>A small pill with a short text, such as a count or the time left. Without a text it is a dot.</summary>
public sealed class Badge : Element, IDrawn, IGround
{
    const float DotSize = 32;

    readonly Label _label;
    readonly Sprite _face;
    readonly Tone _tone;

    public Badge(TextKey key = default, Tone? tone = null)
    {
        _tone = tone ?? Theme.Stop;
        _face = KitArt.Badge(_tone);
        Add(
            _label = new Label(key)
            {
                Style = new(36, true),
                MaxLines = 1,
                Place = Place.Fill(12, 0, 12, 2),
            }
        );
        _label.Object.IsActiveSelf = !IsDot;
    }

    public bool IsDot => string.IsNullOrEmpty(_label.Key);

    public void Set(TextKey key, params object[] arguments)
    {
        _label.Set(key, arguments);
        _label.Object.IsActiveSelf = !IsDot;
    }

    /// <inheritdoc cref="TextKey.Literal"/>
    public void SetLiteral(string? text, params object[] arguments) => Set(TextKey.Literal(text), arguments);

    public Ink InkOn(Theme theme, bool isQuiet) => _tone.SignInk;

    public void Draw(Painter painter) => painter.DrawNineSlice(_face, Size);

    protected override Vector2 MeasureContent(float width) =>
        IsDot ? new(DotSize) : new(Math.Max(54, _label.Measure(width).X + 32), 54);
}
