using System.Numerics;
using Kernel.Level;

namespace Kernel.Conveyor;

/// <summary>A straight line or quarter arc between the midpoints of two sides of a segment.</summary>
public readonly struct SegmentCurve
{
    const float Half = LevelModel.SEGMENT_SIZE / 2;

    readonly Vector2 _from,
        _to;

    SegmentCurve(Vector2 from, Vector2 to)
    {
        _from = from;
        _to = to;
    }

    /// <param name="entry">The direction in which a rider enters.</param>
    /// <param name="exit">The direction in which it leaves.</param>
    /// <param name="quarterTurns">How far the segment is turned, counter-clockwise.</param>
    public static SegmentCurve Between(Direction entry, Direction exit, int quarterTurns) =>
        new(-Half * Towards(entry, quarterTurns), Half * Towards(exit, quarterTurns));

    public Vector2 At(float progress)
    {
        if (Vector2.Dot(_from, _to) != 0)
            return Vector2.Lerp(_from, _to, progress);
        var (sin, cos) = MathF.SinCos(progress * MathF.PI / 2);
        return _from * (1 - sin) + _to * (1 - cos);
    }

    static Vector2 Towards(Direction direction, int quarterTurns) =>
        (Direction)(((int)direction - quarterTurns) & 3) switch
        {
            Direction.Top => new(0, 1),
            Direction.Right => new(1, 0),
            Direction.Bottom => new(0, -1),
            _ => new(-1, 0),
        };
}
