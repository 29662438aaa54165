using System.Numerics;
using Engine.Graphics;

namespace Game.Competitions.Leaderboards;

/// <summary>Shows a place, on a medal while it is one of the first three.</summary>
public sealed class PlaceMedal : Element, IDrawn, IGround
{
    static readonly Sprite[] Medals = [LadderArt.Medal(1), LadderArt.Medal(2), LadderArt.Medal(3)];
    static readonly Sprite Disc = Toy.Figure(
        "place.disc",
        80,
        80,
        canvas => canvas.Plump(Toy.Disc(0, 0, 37), Toy.Lilac, 4),
        10
    );

    readonly BurstAnimator _place;
    readonly bool _hasDisc;

    /// <summary>Creates the medal of a board's entry. Lower places are plain numbers.</summary>
    public PlaceMedal(BurstAnimator place)
    {
        _place = place;
        Add(place);
    }

    /// <summary>Creates a medal that lies over a picture. Lower places are on a disc.</summary>
    public PlaceMedal(float side)
        : this(new BurstAnimator(new Label { Style = new(side * 0.58f, true), MaxLines = 1 }, place => $"{place}"))
    {
        _hasDisc = true;
        FixedSize = new(side);
        IgnoresPointer = true;
        Show(0);
    }

    bool HasMedal => _place.Current is >= 1 and <= 3;

    /// <summary>Shows a place without counting. 0 hides the medal.</summary>
    public void Show(int place)
    {
        Alpha = place > 0 ? 1 : 0;
        _place.Initialize(place);
    }

    public Ink InkOn(Theme theme, bool isQuiet) =>
        HasMedal ? new(Color.White, LadderArt.Metal((int)_place.Current).Outline.ToColor())
        : _hasDisc ? new(Color.White, Lettering.RimColor.ToColor())
        : Object.Parent!.FindInParents<IGround>()!.InkOn(theme, isQuiet);

    public void Draw(Painter painter)
    {
        if (HasMedal || _hasDisc)
            painter.Draw(HasMedal ? Medals[_place.Current - 1] : Disc, Vector2.Zero, Size);
    }
}
