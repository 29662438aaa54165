using Engine.Graphics;

namespace Game.Items;

/// <summary>A button with a price after its text.</summary>
public sealed class PriceButton : Button
{
    public PriceButton(TextKey key = default, Action? clicked = null, Tone? tone = null)
        : base(key, clicked, tone) => Append(Price);

    public SingleConsumablePackView Price { get; } = new(new(66, 54, isPrice: true), isFlySource: false);
}
