using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>A line of the lose screen: a feature's emblem, and what giving up would cost there.</summary>
public sealed class StakeRow : Element
{
    public StakeRow(Sprite emblem)
    {
        var row = new Inlay { Padding = new(24, 10), Place = Place.Fill(0, 6, 0, 6) };
        row.Add([new Picture(emblem) { FixedSize = new(104) }, Text]);
        Add(row);
    }

    public Label Text { get; } = new() { Side = Side.Start, Grow = 1 };
}
