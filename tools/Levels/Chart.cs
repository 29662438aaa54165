using Levels.Judging;
using SkiaSharp;

namespace Levels;

/// <summary>Draws how often each player wins each level, a hundred levels to a row, over the share of taps that matter.</summary>
static class Chart
{
    const int PerRow = 100,
        Pitch = 18,
        RowHeight = 260,
        Margin = 30,
        LabelStep = 5,
        LegendWidth = 1100,
        LegendPitch = 220;

    static readonly SKColor Ground = new(244, 244, 250),
        HardGround = new(255, 225, 225),
        StakesBar = new(255, 200, 90);

    static readonly (string Name, SKColor Color, Func<JudgedLevel, int> WinsOf)[] Players =
    [
        ("random taps", SKColors.Silver, static level => level.Verdict.Rating.Thoughtless),
        ("hasty", SKColors.RoyalBlue, static level => level.Verdict.Rating.Hasty),
        ("one tap ahead", SKColors.Purple, static level => level.Verdict.Rating.Careful),
        ("three taps ahead", SKColors.SeaGreen, static level => level.Verdict.Rating.Thoughtful),
    ];

    public static void Draw(IReadOnlyList<JudgedLevel> levels, string output)
    {
        var rows = (levels.Count + PerRow - 1) / PerRow;
        using var surface = SKSurface.Create(
            new SKImageInfo(
                Math.Max(LegendWidth, Math.Min(PerRow, levels.Count) * Pitch + 2 * Margin),
                rows * RowHeight + Margin
            )
        );
        using var paint = new SKPaint { IsAntialias = true };
        using var typeface = SKTypeface.FromFile(Content.Find().PathOf("fonts/BalooBhaijaan2_700Bold.ttf"));
        using var font = new SKFont(typeface);
        var canvas = surface.Canvas;
        canvas.Clear(SKColors.White);
        foreach (var (i, level) in levels.Index())
        {
            DrawBar(i, 100, level.Recipe is { IsHard: true } ? HardGround : Ground);
            DrawBar(i, level.Verdict.Stakes, StakesBar);
            foreach (var (order, player) in Players.Index())
            {
                paint.Color = player.Color;
                canvas.DrawCircle(PlaceOf(i, player.WinsOf(level)), radius: 6 - order, paint);
            }
            if (i % LabelStep == LabelStep - 1)
                Write(level.File.Name, PlaceOf(i, 0) + new SKPoint(0, Margin / 2), SKTextAlign.Center);
        }
        foreach (var (order, player) in Players.Append(("taps that matter", StakesBar, null!)).Index())
        {
            var place = new SKPoint(Margin + order * LegendPitch, rows * RowHeight + Margin / 2);
            paint.Color = player.Color;
            canvas.DrawCircle(place, radius: 6, paint);
            Write(player.Name, place + new SKPoint(12, 4), SKTextAlign.Left);
        }
        Sheet.Save(surface, output);

        void Write(string text, SKPoint place, SKTextAlign align)
        {
            paint.Color = SKColors.Black;
            canvas.DrawText(text, place, align, font, paint);
        }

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
