using Engine.Graphics;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Services.Art;

/// <summary>The pictures of the consent, link message and update windows.</summary>
static class ServiceArt
{
    const float Width = 440;
    const float Height = 330;

    public static Recipe Shield => Hero("services.shield", canvas =>
        {
            const string outline =
                "M0 -50 C16 -38 32 -36 46 -36 C48 2 38 32 0 52 C-38 32 -48 2 -46 -36 C-32 -36 -16 -38 0 -50 Z";
            canvas.Footing(220, 312, 210);
            canvas.Plump(Shapes.Drawn(outline, new(220, 156), 280), Brass, 16);
            canvas.Hollow(Shapes.Drawn(outline, new(220, 156), 216), Azure.Tint, Brass.Specular);
            canvas.Plump(Tube("M168 156 L208 196 L276 116", 36), Milk, 8);
            Twinkles(canvas);
        });

    public static Recipe Letter => Hero("services.letter", canvas =>
        {
            canvas.Footing(220, 312, 300);
            canvas.Plump(Corners(22, 74, 140, 220, 22, 366, 140, 366, 280, 74, 280), Tone.Of(0x7A55E0), 6);
            canvas.Plump(Box(220, 156, 232, 190, 18), Cream, 4);
            canvas.Pen(Svg("M142 100 L298 100 M142 134 L262 134"), Cream.Shadow, 12);
            canvas.Plump(Corners(20, 70, 136, 220, 222, 370, 136, 370, 296, 70, 296), Lilac, 14);
            canvas.Plump(Svg("M220 268 C150 222 184 172 220 204 C256 172 290 222 220 268 Z"), Theme.Stop, 8);
            Twinkles(canvas);
        });

    public static Recipe Rocket => Hero("services.rocket", canvas =>
        {
            canvas.Turned(32, new(226, 160), () =>
            {
                canvas.Plump(Svg("M192 240 C180 290 212 310 226 346 C240 310 272 290 260 240 Z"), Flame, 4);
                canvas.Flat(Svg("M208 240 C202 272 218 286 226 308 C234 286 250 272 244 240 Z"), Brass.Specular);
                Both(side =>
                    canvas.Plump(
                        Corners(
                            14,
                            226 + side * 44,
                            150,
                            226 + side * 104,
                            216,
                            226 + side * 100,
                            272,
                            226 + side * 36,
                            232
                        ),
                        Theme.Stop,
                        8
                    )
                );
                canvas.Plump(Svg("M226 -8 C304 50 304 170 270 244 L182 244 C148 170 148 50 226 -8 Z"), Milk, 12);
                canvas.Plump(
                    Svg("M226 -8 C252 12 268 36 278 62 C246 74 206 74 174 62 C184 36 200 12 226 -8 Z"),
                    Theme.Stop,
                    5
                );
                canvas.Plump(Disc(226, 134, 40), Brass, 6);
                canvas.Hollow(Disc(226, 134, 27), Azure.Tint, Brass.Specular);
            });
            Twinkles(canvas);
        });

    /// <summary>Creates a picture that is drawn with its origin in the top left corner.</summary>
    static Recipe Hero(string key, Action<SKCanvas> draw) =>
        new(key, new(Width, Height), 40, 0, (canvas, _) => draw(canvas));

    static void Twinkles(SKCanvas canvas)
    {
        canvas.Twinkle(48, 70, 26, Brass.Tint);
        canvas.Twinkle(402, 214, 20, Brass.Tint);
        canvas.Twinkle(92, 26, 13, Brass.Tint);
    }
}
