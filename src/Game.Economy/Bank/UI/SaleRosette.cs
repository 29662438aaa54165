using Engine.Graphics;

namespace Game.Economy.Bank;

/// <summary>A rosette with a discount. It is hidden without one.</summary>
public sealed class SaleRosette : Element
{
    readonly Label _value;

    public SaleRosette(float size = 176)
        : this(size, Theme.Gold) { }

    public SaleRosette(float size, Tone tone)
    {
        FixedSize = new(size);
        IgnoresLayout = IgnoresPointer = true;
        _value = new()
        {
            Style = new(size * 0.27f, true),
            MaxLines = 1,
            Ink = tone.Ink,
            IsLeftToRight = true,
            Place = Place.Center(size * 0.76f, size * 0.4f),
        };
        Add([new Picture(EventArt.Rosette(tone)), _value]);
    }

    public void Show(int percent)
    {
        Object.IsActiveSelf = percent > 0;
        _value.Set("bank.sale.value", percent);
    }
}
