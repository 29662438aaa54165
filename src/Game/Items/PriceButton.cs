using System.Numerics;
using Engine.Graphics;

namespace Game.Items;

/// <summary>A button with a price after its text.</summary>
public sealed class PriceButton : Button
{
    public PriceButton(TextKey key = default, Action? clicked = null, Tone? tone = null)
        : base(key, clicked, tone) => Append(Price);

    public SingleConsumablePackView Price { get; } = new(new(66, 54, isPrice: true), isFlySource: false);

    /// <summary>Whether the price is crossed out.</summary>
    public bool IsWaived
    {
        init
        {
            if (value)
                Price.Add(new Stroke());
        }
    }

    sealed class Stroke : Element, IDrawn
    {
        public void Draw(Painter painter) =>
            painter.Line(
                [new Vector2(4, Size.Y * 0.7f), new Vector2(Size.X + 6, Size.Y * 0.3f)],
                10,
                Theme.Stop.Tint.ToColor()
            );
    }
}
