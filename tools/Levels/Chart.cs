using System.Text.RegularExpressions;
using Levels.Making;
using SkiaSharp;

namespace Levels;

/// <summary>Draws the output of <c>levels rate</c> over the curve's targets, a hundred levels to a row.</summary>
static partial class Chart
{
    const int PerRow = 100,
        Pitch = 18,
        RowHeight = 260,
        Margin = 30;

    /// <summary>The colors of the thoughtless, the hasty and the careful player.</summary>
    static readonly SKColor[] Colors = [SKColors.Silver, SKColors.RoyalBlue, SKColors.SeaGreen];

    public static int Run(string ratings, string output)
    {
        var rows = (Recipe.Curve.Count + PerRow - 1) / PerRow;
        using var surface = SKSurface.Create(new SKImageInfo(PerRow * Pitch + 2 * Margin, rows * RowHeight));
        using var paint = new SKPaint { IsAntialias = true };
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.White);
        foreach (var recipe in Recipe.Curve)
        {
            var (top, bottom) = (PlaceOf(recipe.Number, recipe.Wins), PlaceOf(recipe.Number, 0));
            paint.Color = recipe.IsHard ? SKColors.LightPink : SKColors.Lavender;
            canvas.DrawRect(new(top.X - Pitch / 2 + 1, top.Y, top.X + Pitch / 2 - 1, bottom.Y), paint);
        }
        foreach (Match line in RatingLine().Matches(File.ReadAllText(ratings)))
        foreach (var (player, color) in Colors.Index())
        {
            paint.Color = color;
            var place = PlaceOf(int.Parse(line.Groups[1].Value), int.Parse(line.Groups[player + 2].Value));
            canvas.DrawCircle(place, radius: 6 - player, paint);
        }
        Sheet.Save(surface, output);
        return 0;
    }

    static SKPoint PlaceOf(int level, int percent)
    {
        var (row, column) = Math.DivRem(level - 1, PerRow);
        return new(
            Margin + (column + 0.5f) * Pitch,
            (row + 1) * RowHeight - Margin - percent * (RowHeight - 2 * Margin) / 100f
        );
    }

    [GeneratedRegex(@"^(\d+) .* (\d+) / (\d+) / (\d+) %", RegexOptions.Multiline)]
    private static partial Regex RatingLine();
}
