using System.Numerics;
using Engine.Graphics;

namespace Game.Services.Admin;

/// <summary>A compact button with an untranslated label.</summary>
public sealed class AdminButton : Button
{
    public const float Height = 88;

    readonly Label _label;

    public AdminButton(string text, Action? clicked = null, Tone? tone = null)
        : base(TextKey.Literal(text), clicked, tone ?? Theme.Brand)
    {
        Language = "en";
        _label = Object.Find<Label>(inactive: true)!;
        _label.Style = new(31, true);
    }

    protected override Vector2 MeasureContent(float width) =>
        new(Math.Min(width, _label.Measure(width).X + 76), Height);
}
