using System.Numerics;

namespace Kernel.Mechanics.Curtains;

/// <summary>The grid of targets on a curtain, in level units relative to the curtain's center.</summary>
public readonly struct SignboardLayout
{
    const float Spacing = 0.15f;

    static readonly Vector2 ItemSize = new(1.25f, 0.6f);
    static readonly Vector2 Step = ItemSize + new Vector2(Spacing);

    public SignboardLayout(Vector2 curtainSize, int count)
    {
        var top = curtainSize.Y / 2 - CurtainModel.CURTAIN_TOP_OFFSET;
        var band = MathF.Abs(CurtainModel.CURTAIN_BTM_OFFSET - curtainSize.Y / 2 - top);
        var width = curtainSize.X - 2 * CurtainModel.CURTAIN_SIDE_OFFSET;
        // A curtain that hides one row of blocks still shows a target, a little smaller.
        var fittingColumns = Math.Max(1, (int)((width + Spacing) / Step.X));
        var fittingRows = Math.Max(1, (int)((band + Spacing) / Step.Y));
        Capacity = fittingColumns * fittingRows;

        // The fewest columns that leave a row to spare.
        Columns = 1;
        while (Columns < fittingColumns && RowsFor(count, Columns) >= fittingRows)
            Columns++;
        Columns = Math.Clamp(count, 1, Columns);
        Rows = RowsFor(count, Columns);
        var size = Step * new Vector2(Columns, Math.Max(1, Rows)) - new Vector2(Spacing);
        Scale = Math.Clamp(Math.Min(width / size.X, (curtainSize.Y - 2 * Spacing) / size.Y), 0.3f, 1);
    }

    /// <summary>The number of targets that fit. A single one always does, shrunk if need be.</summary>
    public int Capacity { get; }
    public int Columns { get; }
    public int Rows { get; }

    /// <summary>The factor by which an overfull signboard is shrunk to stay on the cloth.</summary>
    public float Scale { get; }

    public Vector2 GetPosition(int index) =>
        Scale * Step * new Vector2(index % Columns - (Columns - 1) / 2f, (Rows - 1) / 2f - index / Columns);

    static int RowsFor(int count, int columns) => (count + columns - 1) / columns;
}
