using Levels.Judging;
using SkiaSharp;

namespace Levels;

/// <summary>Draws how often each player wins each level, a hundred levels to a row, over the share of taps that matter.</summary>
static class Chart
{
    const int PerRow = 100,
        Pitch = 18,
        RowHeight = 260,
        Margin = 30;

    static readonly SKColor Ground = new(244, 244, 250),
        HardGround = new(255, 225, 225),
        StakesBar = new(255, 200, 90);

    /// <summary>The colors of the thoughtless, the hasty, the careful and the thoughtful player.</summary>
    static readonly SKColor[] Colors = [SKColors.Silver, SKColors.RoyalBlue, SKColors.Purple, SKColors.SeaGreen];

    public static void Draw(IReadOnlyList<JudgedLevel> levels, string output)
    {
        var rows = (levels.Count + PerRow - 1) / PerRow;
        using var surface = SKSurface.Create(
            new SKImageInfo(Math.Min(PerRow, levels.Count) * Pitch + 2 * Margin, rows * RowHeight)
        );
        using var paint = new SKPaint { IsAntialias = true };
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.White);
        foreach (var (i, level) in levels.Index())
        {
            DrawBar(i, 100, level.Recipe is { IsHard: true } ? HardGround : Ground);
            DrawBar(i, level.Verdict.Stakes, StakesBar);
            var rating = level.Verdict.Rating;
            int[] wins = [rating.Thoughtless, rating.Hasty, rating.Careful, rating.Thoughtful];
            foreach (var (player, percent) in wins.Index())
            {
                paint.Color = Colors[player];
                canvas.DrawCircle(PlaceOf(i, percent), radius: 6 - player, paint);
            }
        }
        Sheet.Save(surface, output);

        void DrawBar(int index, float percent, SKColor color)
        {
            paint.Color = color;
            var (top, bottom) = (PlaceOf(index, percent), PlaceOf(index, 0));
            canvas.DrawRect(new(top.X - Pitch / 2 + 1, top.Y, top.X + Pitch / 2 - 1, bottom.Y), paint);
        }
    }

    static SKPoint PlaceOf(int index, float percent)
    {
        var (row, column) = Math.DivRem(index, PerRow);
        return new(
            Margin + (column + 0.5f) * Pitch,
            (row + 1) * RowHeight - Margin - percent * (RowHeight - 2 * Margin) / 100
        );
    }
}
