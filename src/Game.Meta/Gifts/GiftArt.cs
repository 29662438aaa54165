using Engine.Graphics;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Meta.Gifts;

/// <summary>Parcels and letters: the look of everything that greets a returning player.</summary>
static class GiftArt
{
    const string Hills = "M0 0 V24 Q60 78 120 24 V0 Z";
    const string Pinking = "M0 0 V24 L20 46 L40 24 L60 46 L80 24 L100 46 L120 24 V0 Z";

    public static readonly EventLook Morning = new(
        "morning",
        Flame,
        Milk,
        Rgb(0x5A7DF0),
        Rgb(0xFFC9A0),
        Rgb(0x2C3A8C),
        Hills
    );
    public static readonly EventLook Party = new(
        "party",
        Pink,
        Milk,
        Rgb(0x1FA98F),
        Rgb(0xA8F0D0),
        Rgb(0x14565E),
        Pinking
    );
    public static readonly EventLook Surprise = new(
        "surprise",
        Lilac,
        Brass,
        Rgb(0x6A3FD8),
        Rgb(0xC08CFF),
        Rgb(0x3A2480)
    );
    public static readonly EventLook Post = new("post", Azure, Milk, Rgb(0x3C9BF5), Rgb(0xBDE6FF), Rgb(0x24478F));

    public static Recipe Sunrise => Scenery("gifts.sunrise", 600, canvas =>
        {
            EventArt.Sky(canvas, Morning, 600, Cream.Tint.Alpha(0.7f));
            EventArt.Burst(canvas, 540, 500, 860, SKColors.White.Alpha(0.35f));
            canvas.Put(EventArt.Cloud(SKColors.White, Cream.Tint), 130, 330, 0.65f);
            canvas.Put(EventArt.Cloud(SKColors.White, Cream.Tint), 980, 290, 0.5f);
            canvas.Flat(Svg("M0 490 Q220 410 480 520 Q800 420 1080 480 V600 H0 Z"), Rgb(0xA9D98A), Rgb(0x7CC878));
            canvas.Flat(Svg("M0 560 Q540 490 1080 560 V600 H0 Z"), Rgb(0x74D060), Leaf.Tint);
        });

    public static Recipe PartyRoom(bool hasFlags) => Scenery($"gifts.party.{hasFlags}", 560, canvas =>
        {
            EventArt.Sky(canvas, Party, 560, SKColors.White.Alpha(0.6f));
            EventArt.Burst(canvas, 500, 440, 860, SKColors.White.Alpha(0.3f));
            if (hasFlags)
            {
                EventArt.Bunting(canvas, new(30, 200), new(230, 200), 24, Pink, Brass, Lilac);
                canvas.Flat(Disc(30, 200, 9), Brass.Specular, Brass.Tint);
                canvas.Flat(Disc(230, 200, 9), Brass.Specular, Brass.Tint);
            }
            foreach (var (x, y, size) in Strewn(14, new(40, 250, 1040, 480)))
                canvas.Twinkle(x, y, 10 + 14 * size);
            canvas.Flat(Box(540, 540, 1080, 70, 0), Rgb(0xFFD3E4), Pink.Specular);
        });

    public static Recipe Sun => Figure("gifts.sun", 320, 320, canvas =>
        {
            canvas.Plump(Shapes.Star(default, 160, 112, 12, 12), Flame, 0, 4);
            canvas.Plump(Disc(0, -2, 104), Brass, 5, 4);
            Both(s =>
            {
                canvas.Flat(Egg(s * 36, -14, 20, 28), Night.Shadow);
                canvas.Flat(Disc(s * 36 - 3, -21, 4), SKColors.White);
                canvas.Flat(Egg(s * 64, 20, 32, 20), Pink.Tint.Alpha(0.6f));
            });
            canvas.Pen(Svg("M-26 24 Q0 52 26 24"), Night.Shadow, 8);
        });

    public static Recipe Letter => Figure("gifts.letter", 400, 300, canvas => canvas.Turned(-6, default, () =>
            {
                canvas.Plump(Box(0, 0, 370, 246, 30), Cream, 10, 5, () =>
                {
                    Both(s => canvas.Pen(Svg($"M{s * 180} 118 L{s * 40} 0"), Cream.Shadow, 6));
                    canvas.Flat(Corners(26, -210, -140, 210, -140, 0, 46), SKColors.White, Cream.Specular);
                    canvas.Pen(Svg("M-182 -114 L-18 28 Q0 40 18 28 L182 -114"), Cream.Shadow, 6);
                });
                canvas.Plump(Emblems.Heart(new(0, 26), 104), Theme.Stop, 4, 4);
            }));

    public static Recipe Stars => Figure("gifts.stars", 520, 380, canvas =>
        {
            Both(s =>
                canvas.Turned(s * 16, new(s * 168, 70), () =>
                    canvas.Plump(Emblems.Star(new(s * 168, 70), 190), Brass, 8, 5)
                )
            );
            canvas.Plump(Emblems.Star(new(0, -10), 300), Brass, 12, 5);
            canvas.Twinkle(170, -120, 30);
        });

    public static Recipe Parcels => Figure("gifts.parcels", 520, 320, canvas =>
        {
            canvas.Footing(0, 146, 520);
            canvas.Put(Parcel(Azure), -170, 72, 0.52f);
            canvas.Put(Parcel(Lilac), 176, 84, 0.44f);
            canvas.Put(Parcel(Pink), 0, 6, 0.96f);
        });

    public static Recipe Parcel(Tone tone) => Figure($"gifts.parcel.{tone.Tint}", 320, 320, canvas =>
        {
            canvas.Plump(Box(0, 56, 230, 176, 24), tone, 10, 4, () =>
            {
                canvas.Flat(Box(0, 56, 54, 200, 0), Brass.Specular, Brass.Tint);
                canvas.Flat(Box(0, -4, 240, 26, 0), tone.Outline.Alpha(0.25f));
            });
            Both(s =>
                canvas.Plump(
                    Tube($"M0 -84 C{s * 40} -170 {s * 120} -140 {s * 84} -98 Q{s * 56} -76 0 -84", 26),
                    Brass,
                    0,
                    4
                )
            );
            canvas.Plump(Box(0, -48, 272, 68, 20), tone, 6, 4, () =>
                canvas.Flat(Box(0, -48, 62, 90, 0), Brass.Specular, Brass.Tint)
            );
            canvas.Plump(Egg(0, -90, 58, 46), Brass, 0, 4);
        });

    /// <summary>Returns a picture at the size of a widget's emblem.</summary>
    public static Recipe Emblem(Recipe picture) =>
        Figure($"{picture.Key}.emblem", 160, 160, canvas => canvas.Put(picture, 0, -4, 146 / picture.Size.Width));

    /// <summary>Returns a picture at the size of a window's hero.</summary>
    public static Recipe Hero(Recipe picture) => Figure($"{picture.Key}.hero", 620, 520, canvas =>
        {
            var scale = Math.Min(520 / picture.Size.Width, 460 / picture.Size.Height);
            canvas.Put(picture, 0, 240 - picture.Size.Height * scale / 2, scale);
        });
}
