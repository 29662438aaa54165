using Engine.Graphics;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Events.CoinStreak;

/// <summary>Coins on fire.</summary>
static class CoinStreakArt
{
    const string Tongues =
        "M0 78 C-50 78 -70 40 -60 4 C-56 -12 -46 -22 -46 -42 C-34 -34 -28 -26 -26 -16 C-22 -44 -10 -68 12 -82 "
        + "C10 -54 30 -44 40 -20 C46 -24 50 -32 50 -40 C76 0 72 78 0 78 Z";

    public static readonly EventLook Look = new(
        "coinstreak",
        Toy.Flame,
        Brass,
        Rgb(0x7A3BD8),
        Rgb(0xFF9A6A),
        Rgb(0x46207A)
    );

    public static Recipe Flame => Figure("coinstreak.flame", 140, 164, canvas => DrawFlame(canvas, 0, 0, 1));

    public static Recipe Emblem => Figure("coinstreak.emblem", 160, 160, canvas =>
        {
            DrawFlame(canvas, 0, -4, 0.92f);
            canvas.Put(PrizeArt.Coin, 0, 26, 92 / PrizeArt.Coin.Size.Width);
        });

    public static Recipe Hero => Figure("coinstreak.hero", 620, 520, canvas =>
        {
            canvas.Glow(0, 0, 290, Brass.Specular.Alpha(0.8f));
            DrawFlame(canvas, 0, -30, 2.7f);
            canvas.Put(PrizeArt.Coins(2), 0, 140, 1.5f);
            canvas.Put(PrizeArt.Coin, 0, 30, 230 / PrizeArt.Coin.Size.Width);
            Both(s => canvas.Twinkle(s * 230, s * 50 - 70, 64));
        });

    public static Recipe Dot(bool isLit) =>
        Figure(
            $"coinstreak.dot.{isLit}",
            26,
            26,
            canvas => canvas.Plump(Disc(0, 0, 11), isLit ? Brass : Night, 0, 2),
            6
        );

    /// <summary>Creates a label that prints its parameter as "×1.5".</summary>
    public static Label Factor(float size)
    {
        var label = new Label
        {
            Style = new(size, true),
            MaxLines = 1,
            IsLeftToRight = true,
            Ink = new(Color.White, Lettering.RimColor.ToColor()),
        };
        label.SetLiteral("×{0:0.##}", 1f);
        return label;
    }

    static void DrawFlame(SKCanvas canvas, float x, float y, float scale)
    {
        canvas.Plump(Shape(0, scale), Toy.Flame);
        canvas.Flat(Shape(26 * scale, scale * 0.6f), Brass.Specular, Brass.Tint);

        SKPath Shape(float drop, float size)
        {
            var path = Svg(Tongues);
            path.Transform(SKMatrix.CreateScaleTranslation(size, size, x, y + drop));
            return path;
        }
    }
}
