using Engine.Graphics;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Economy.Adverts;

static class AdvertArt
{
    /// <summary>A television behind a prohibition sign.</summary>
    public static Recipe NoAds => Figure("advert.none", 200, 200, canvas =>
        {
            canvas.Put(Television, 0, -4, 0.46f);
            var ring = Shapes.Cut(Disc(0, 0, 96), Disc(0, 0, 74));
            using var bar = Tube("M-58 -58 L58 58", 22);
            canvas.Plump(ring.Op(bar, SKPathOp.Union), Theme.Stop, 5);
        });

    /// <summary>A ticket with a play sign.</summary>
    public static Recipe Token => Figure("advert.token", 200, 160, canvas => canvas.Turned(12, default, () =>
            {
                canvas.Plump(Shapes.Cut(Box(0, 0, 190, 118, 18), Disc(-97, 0, 20), Disc(97, 0, 20)), Azure, 8);
                canvas.Hollow(Box(0, 0, 128, 86, 14), Night.Tint, Azure.Specular, 4);
                canvas.Plump(Corners(7, -20, -30, 32, 0, -20, 30), Cream, 4);
            }));

    public static Recipe Television => Figure("advert.television", 320, 300, canvas =>
        {
            Both(side =>
            {
                canvas.Pen(Svg($"M0 -76 L{side * 52} -128"), Silver.Outline, 9);
                canvas.Plump(Disc(side * 54, -130, 14), Brass, 4);
                canvas.Plump(Box(side * 96, 126, 44, 40, 12), Bronze, 4);
            });
            canvas.Plump(Box(0, 18, 300, 204, 44), Lilac, 12);
            canvas.Hollow(Box(-28, 14, 204, 150, 30), Night.Tint, Lilac.Specular);
            canvas.Plump(Corners(10, -56, -28, 16, 14, -56, 56), Theme.Gold, 6);
            canvas.Plump(Disc(110, -18, 18), Cream, 4);
            canvas.Plump(Disc(110, 38, 18), Cream, 4);
        });
}
