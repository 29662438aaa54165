using Engine.Graphics;
using Game.Art;
using Game.Competitions.Leaderboards;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Events.DailyLevels;

/// <summary>A great stopwatch that rises over the town like the morning sun.</summary>
static class DailyArt
{
    public const float Seam = 600;

    /// <summary>How far the middle of the dial lies below the middle of the stopwatch.</summary>
    const float DialY = 22;

    const string Cogs = "M0 0 V24 H22 L34 56 Q36 62 42 62 H78 Q84 62 86 56 L98 24 H120 V0 Z";

    public static readonly EventLook Look = new(
        "daily",
        Tone.Of(0xFA6650),
        Milk,
        Rgb(0xF4585A),
        Rgb(0xFFD9A0),
        Rgb(0x27305E),
        Cogs
    );

    public static LeaderboardLook Rows =>
        new(Tone.Of(0x47549C), EventArt.Clock) { FormatScore = time => time == 0 ? "–:––" : FormatTime(time) };

    public static Recipe Host => CastArt.Whole(Critter.Robot, Stance.Cheer);

    public static Recipe Dawn => Scenery("daily.dawn", Seam, canvas =>
        {
            EventArt.Sky(canvas, Look, Seam, Rgb(0xFFF0B0).Alpha(0.9f));
            EventArt.Burst(canvas, 800, 440, 860, SKColors.White.Alpha(0.4f));
            canvas.Put(EventArt.Cloud(Cream.Specular, Look.SkyFoot), 90, 270, 0.55f);
            for (var i = 0; i < 13; i++)
            {
                var (x, height) = (i * 90, 90 + i * 53 % 90);
                var top = Seam - height;
                canvas.Flat(
                    Corners(5, x - 48, Seam, x - 48, top, x, top - 36, x + 48, top, x + 48, Seam),
                    Rgb(0xE8786E),
                    Rgb(0xC9587A)
                );
                canvas.Flat(Box(x, top + 26, 20, 28, 8), Rgb(0xFFE2A0));
            }
            canvas.Flat(Box(540, Seam - 14, 1080, 36, 0), Rgb(0x9A4A78), Rgb(0x70407A));
        });

    public static Recipe Dial => Figure("daily.dial", 380, 420, canvas =>
        {
            canvas.Plump(Box(0, -160, 50, 60, 8), Silver);
            canvas.Plump(Box(0, -186, 110, 44, 18), Azure);
            canvas.Turned(42, new(0, DialY), () => canvas.Plump(Box(0, -160, 58, 50, 14), Azure));
            canvas.Plump(Disc(0, DialY, 172), Brass, 10);
            canvas.Hollow(Disc(0, DialY, 138), SKColors.White, Brass.Specular);
            canvas.Flat(Svg($"M0 {DialY} v-126 a126 126 0 0 1 109 63 Z"), Look.Tone.Specular.Alpha(0.5f));
            for (var i = 0; i < 12; i++)
            {
                var length = i % 3 == 0 ? 30 : 16;
                canvas.Turned(i * 30, new(0, DialY), () =>
                    canvas.Flat(Box(0, DialY - 122 + length / 2, 10, length, 5), Night.Tint)
                );
            }
        });

    /// <summary>The hand, pointing up, with its axle in the middle of the picture.</summary>
    public static Recipe Hand =>
        Figure(
            "daily.hand",
            60,
            240,
            canvas =>
            {
                canvas.Plump(Corners(5, -13, 26, 0, -116, 13, 26), Theme.Stop, 0, 2);
                canvas.Plump(Disc(0, 0, 20), Theme.Stop, 0, 2);
            },
            bleed: 8
        );

    public static Recipe Stopwatch => Figure("daily.stopwatch", 380, 420, canvas =>
        {
            canvas.Put(Dial, 0, 0);
            canvas.Turned(60, new(0, DialY), () => canvas.Put(Hand, 0, DialY));
        });

    public static Recipe Banner => HomeArt.Banner(Look, Dawn, 430, canvas =>
        {
            canvas.Put(Stopwatch, 340, 0, 0.68f);
            canvas.Put(Host, 160, 70, 0.5f);
        });

    public static string FormatTime(long seconds) => Time.Format(seconds, TimeFormat.timer_mm_ss, ":");
}
