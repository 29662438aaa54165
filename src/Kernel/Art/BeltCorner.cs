using System.Numerics;

namespace Kernel.Art;

/// <summary>The shapes in which a conveyor segment is drawn.</summary>
public enum BeltPiece
{
    Straight,
    Bend,

    /// <summary>A straight segment that ends in its middle, under a portal.</summary>
    End,

    /// <summary>The first corner of a diagonal.</summary>
    IntoDiagonal,

    /// <summary>The last corner of a diagonal.</summary>
    OutOfDiagonal,

    /// <summary>A corner within a diagonal that turns the same way as the first and the last.</summary>
    OuterDiagonal,

    /// <summary>A corner within a diagonal that turns the other way.</summary>
    InnerDiagonal,
}

/// <summary>
/// The center line of a corner segment, as a cubic Bezier curve. A diagonal is the line that touches the outer bends
/// of a staircase, so it leaves and joins the straight segments without a kink.
/// </summary>
public readonly record struct BeltCorner(Vector2 From, Vector2 First, Vector2 Second, Vector2 To)
{
    /// <summary>The length of the handles that approximate a quarter circle, as a fraction of its radius.</summary>
    const float CircleHandle = 0.5523f;

    /// <summary>How far a diagonal lies from a corner's chord, as a fraction of the way to the segment's center.</summary>
    const float Bulge = 0.4142f;

    /// <param name="from">The middle of the side on which the conveyor enters the segment.</param>
    /// <param name="center">The center of the segment.</param>
    /// <param name="to">The middle of the side on which it leaves.</param>
    public static BeltCorner Of(BeltPiece piece, Vector2 from, Vector2 center, Vector2 to)
    {
        var shift = (center - (from + to) / 2) * Bulge;
        return piece switch
        {
            BeltPiece.IntoDiagonal => Transition(from, Vector2.Lerp(from, center, Bulge), to + shift),
            BeltPiece.OutOfDiagonal => Of(BeltPiece.IntoDiagonal, to, center, from).Reversed(),
            BeltPiece.OuterDiagonal => Line(from + shift, to + shift),
            BeltPiece.InnerDiagonal => Line(from - shift, to - shift),
            _ => new(from, Vector2.Lerp(from, center, CircleHandle), Vector2.Lerp(to, center, CircleHandle), to),
        };
    }

    public Vector2 At(float t)
    {
        var u = 1 - t;
        return u * u * u * From + 3 * u * u * t * First + 3 * u * t * t * Second + t * t * t * To;
    }

    static BeltCorner Line(Vector2 from, Vector2 to) =>
        new(from, Vector2.Lerp(from, to, 1 / 3f), Vector2.Lerp(from, to, 2 / 3f), to);

    static BeltCorner Transition(Vector2 from, Vector2 knee, Vector2 to) =>
        new(from, knee, Vector2.Lerp(to, knee, 0.45f), to);

    BeltCorner Reversed() => new(To, Second, First, From);
}
