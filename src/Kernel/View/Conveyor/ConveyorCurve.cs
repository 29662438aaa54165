using System.Numerics;
using Kernel.Art;
using Kernel.Conveyor;

namespace Kernel.View;

/// <summary>
/// The line along which a path is drawn. A staircase of corners that turn left and right alternately, and that ends
/// with the turn it began with, is drawn as one diagonal. Every other path is drawn as the model has it.
/// </summary>
static class ConveyorCurve
{
    /// <summary>Returns the drawn position at a progress from 0 to 1. Behind a portal, it is the portal's middle.</summary>
    /// <param name="piece">The result of <see cref="PieceOf"/> for the path.</param>
    public static Vector2 Evaluate(SegmentPath path, BeltPiece piece, float progress)
    {
        if (piece == BeltPiece.End)
            return PointOf(path, LeadsIn(path) ? Math.Min(progress, 0.5f) : Math.Max(progress, 0.5f));
        if (piece is BeltPiece.Straight or BeltPiece.Bend)
            return PointOf(path, progress);
        var corner = BeltCorner.Of(piece, PointOf(path, 0), path.Current.Position, PointOf(path, 1));
        return corner.At(Math.Clamp(progress, 0, 1));
    }

    /// <summary>Whether a portal's path ends at the portal, rather than beginning there.</summary>
    public static bool LeadsIn(SegmentPath path) => path.Current.Data.Type == SegmentType.Portal;

    public static BeltPiece PieceOf(SegmentPath path)
    {
        if (path.Current.HasFeature<ConveyorPortalModel>())
            return BeltPiece.End;
        if (MathF.Abs(TurnOf(path)) < 0.01f)
            return BeltPiece.Straight;
        var before = 0;
        for (var step = StepBefore(path); step != null; step = StepBefore(step))
            before++;
        var after = 0;
        for (var step = StepAfter(path); step != null; step = StepAfter(step))
            after++;

        var others = before + after;
        if (others == 0 || others % 2 == 1)
            return BeltPiece.Bend;
        return before == 0 ? BeltPiece.IntoDiagonal
            : after == 0 ? BeltPiece.OutOfDiagonal
            : before % 2 == 0 ? BeltPiece.OuterDiagonal
            : BeltPiece.InnerDiagonal;
    }

    static SegmentPath? StepBefore(SegmentPath path) => IfOpposite(path, path.InputModel);

    static SegmentPath? StepAfter(SegmentPath path) => IfOpposite(path, path.OutputModel);

    static SegmentPath? IfOpposite(SegmentPath path, ConveyorSegmentModel neighbor)
    {
        if (path.Current.Paths.Count != 1 || neighbor.Paths.Count != 1)
            return null;
        var other = neighbor.Paths[0];
        return TurnOf(path) * TurnOf(other) < -0.01f ? other : null;
    }

    /// <summary>Returns a positive number for a left turn, a negative one for a right turn, and otherwise 0.</summary>
    static float TurnOf(SegmentPath path)
    {
        var center = path.Current.Position;
        return Vector2.Cross(center - PointOf(path, 0), PointOf(path, 1) - center);
    }

    static Vector2 PointOf(SegmentPath path, float progress) => path.EvaluatePosition(progress).AsVector2();
}
