using Engine.Graphics;
using Game.Art;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Events.StepsLimit;

/// <summary>A stair of stone high in the mountains, with a flag at its top.</summary>
static class StepsArt
{
    public const float Seam = 660;

    const string Stair = "M0 0 V26 H30 V42 H60 V58 H90 V74 H120 V0 Z";

    public static readonly EventLook Look = new(
        "steps",
        Tone.Of(0x3F87AE),
        Milk,
        Rgb(0x3B6F9E),
        Rgb(0xD3EEF2),
        Rgb(0x1F3A55),
        Stair
    );

    public static readonly Tone Stone = Tone.Of(0xB4C4DA);

    public static Recipe Host => CastArt.Whole(Critter.Pig, Stance.Wave);

    public static Recipe Peaks => Scenery("steps.peaks", Seam, canvas =>
        {
            EventArt.Sky(canvas, Look, Seam, SKColors.White.Alpha(0.6f));
            foreach (var (x, top, half) in new[] { (110, 290, 330), (960, 250, 360), (520, 380, 300) })
            {
                using var peak = Corners(22, x - half, Seam + 20, x, top, x + half, Seam + 20);
                canvas.Fill(peak, Rgb(0x6F9FC4), Rgb(0xA9D2E4));
                canvas.Inside(peak, () =>
                    canvas.Flat(
                        Svg($"M{x - 120} {top} v120 l60 -30 l40 36 l36 -40 l44 32 l60 -26 V{top} Z"),
                        SKColors.White,
                        Milk.Tint
                    )
                );
            }
            canvas.Put(EventArt.Cloud(SKColors.White, Look.SkyFoot), 330, 330, 0.5f);
            canvas.Flat(Svg($"M0 600 Q540 550 1080 600 V{Seam} H0 Z"), SKColors.White, Rgb(0xCFE2F2));
            foreach (var (x, y) in new[] { (40, 590), (1040, 590), (985, 596) })
                canvas.Flat(Corners(8, x - 42, y, x, y - 130, x + 42, y), Rgb(0x3E8A8E), Rgb(0x2F6C80));
        });

    public static Recipe Stairs => Figure("steps.stairs", 520, 440, canvas =>
        {
            canvas.Footing(0, 206, 560);
            canvas.Plump(Box(150, -130, 12, 160, 6), Theme.Wood);
            canvas.Plump(Corners(8, 156, -210, 256, -172, 156, -134), Theme.Stop);
            for (var i = 2; i >= 0; i--)
            {
                var (x, height) = (i * 156 - 156, 90 + i * 90);
                canvas.Plump(Box(x, 200 - height / 2f, 164, height, 20), Stone, 8, paint: () =>
                    canvas.Flat(Box(x, 206 - height, 180, 44, 18), SKColors.White)
                );
                canvas.Put(Footprints, x, 256 - height, 0.42f);
            }
        });

    public static Recipe Footprints =>
        Figure(
            "steps.footprints",
            140,
            140,
            canvas => Both(side => canvas.Moved(side * 28, -side * 12, () => canvas.Turned(side * 10, default, () =>
                        {
                            canvas.Plump(Egg(0, -18, 48, 66), Brass);
                            canvas.Plump(Shapes.Box(Around(0, 36, 36, 30), 6, 6, 17, 17), Brass);
                        }))),
            bleed: 12
        );

    public static Recipe Banner => HomeArt.Banner(Look, Peaks, 460, canvas =>
        {
            canvas.Put(Stairs, 320, 10, 0.62f);
            canvas.Put(Host, 120, 70, 0.5f);
        });
}
