using Engine.Graphics;
using Game.Items;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Economy.Offers;

/// <summary>The currencies and pictures of the offers that have a game of their own.</summary>
static class OfferKindsArt
{
    public const float WheelSize = 700;

    public static readonly Item WheelPoint = GameItems.Create(
        "b41e6a90c3d74f58a2e79d0561cf83b2",
        "Wheel point",
        PrizeArt.Wheel
    );
    public static readonly Item PiggyCoin = GameItems.Create(
        "7ac35d18e0b942f6914c8b2f6de05a73",
        "Piggy coin",
        PrizeArt.Piggy
    );
    public static readonly Item GoldStep = GameItems.Create(
        "e96f02b7d5814a3c8f60c1a94b7d2e58",
        "Gold step",
        IconArt.Star(won: true)
    );

    static readonly Tone[] Wedges = [Theme.Stop, Azure, Leaf, Lilac];
    static readonly Tone[] PremiumWedges = [Lilac, Night, Pink, Night];

    public static Recipe Pointer => Figure("wheel.pointer", 90, 110, canvas =>
        {
            canvas.Plump(Corners(12, -44, -46, 44, -46, 0, 56), Milk, 6);
            canvas.Plump(Disc(0, -18, 14), Theme.Stop, 0, 2);
        });

    public static Recipe Hub => Figure("wheel.hub", 130, 130, canvas =>
        {
            canvas.Plump(Disc(0, -4, 60), Brass, 8);
            canvas.Plump(Shapes.Star(new(0, -4), 38, 19, 5, 4), Cream, 0, 2);
        });

    public static Recipe Rim => Figure("wheel.rim", WheelSize, WheelSize, canvas =>
        {
            canvas.Plump(Shapes.Cut(Disc(0, 0, 348), Disc(0, 0, 314)), Brass, 8);
            for (var i = 0; i < 16; i++)
                canvas.Turned(i * 22.5f + 11.25f, default, () => canvas.Flat(Disc(0, -331, 9), SKColors.White));
        });

    /// <summary>The turning disc. The first sector is at the top, and the others follow clockwise.</summary>
    public static Recipe Disk(int sectors, bool isPremium) =>
        Figure(
            $"wheel.disk.{sectors}.{isPremium}",
            WheelSize,
            WheelSize,
            canvas =>
            {
                var (tones, angle, bounds) = (
                    isPremium ? PremiumWedges : Wedges,
                    360f / Math.Max(1, sectors),
                    Around(0, 0, 644, 644)
                );
                canvas.Flat(Disc(0, 0, 322), tones[0].Tint);
                for (var i = 1; i < sectors; i++)
                {
                    using var paint = new SKPaint { IsAntialias = true, Color = tones[i % tones.Length].Tint };
                    canvas.DrawArc(bounds, -90 + (i - 0.5f) * angle, angle, useCenter: true, paint);
                }
                canvas.Glow(0, 0, 300, SKColors.White.Alpha(0.5f));
                for (var i = 0; i < sectors; i++)
                    canvas.Turned((i + 0.5f) * angle, default, () => canvas.Pen(Svg("M0 0 V-320"), Cream.Tint, 7));
            },
            bleed: 2
        );

    public static void Install(DependencyContainer project)
    {
        var assets = project.Get<AssetRegistry>();
        project.AddItems([WheelPoint, PiggyCoin, GoldStep]);
        assets.AddHero(
            "offer.wheel",
            canvas => canvas.Fit(PrizeArt.Wheel, 0, 0, 460),
            canvas => canvas.Fit(PrizeArt.Wheel, 0, 0, 150)
        );
        assets.AddHero("offer.premiumwheel", canvas => PremiumWheel(canvas, 460), canvas => PremiumWheel(canvas, 150));
        assets.AddHero("offer.gold", Gold, canvas => canvas.Fit(PrizeArt.Sack(Brass), 0, 0, 150));
        assets.AddHero("offer.vip", Crown, canvas => canvas.Fit(PrizeArt.Crown, 0, 0, 140));
        assets.AddHero("offer.builder", Builder);
        AddPiggy("offer.piggy", 0);
        for (var stage = 0; stage < 3; stage++)
            AddPiggy($"offer.piggy.{stage}", stage);

        void AddPiggy(string name, int stage) =>
            assets.AddHero(name, canvas => Piggy(canvas, stage), canvas => canvas.Fit(PrizeArt.Piggy, 0, -4, 146));
    }

    static void PremiumWheel(SKCanvas canvas, float size)
    {
        canvas.Fit(Disk(8, isPremium: true), 0, 0, size * 0.92f);
        canvas.Fit(Rim, 0, 0, size);
        canvas.Fit(PrizeArt.Crown, 0, 0, size * 0.5f);
    }

    /// <summary>The bank grows and gains riches with each stage.</summary>
    static void Piggy(SKCanvas canvas, int stage)
    {
        var size = 400 + 40 * stage;
        canvas.Footing(0, 222, size);
        if (stage > 0)
            canvas.Fit(PrizeArt.Coins(stage), 200, 130, 260);
        canvas.Fit(PrizeArt.Piggy, 0, 240 - size / 2f, size);
        if (stage > 1)
            canvas.Fit(PrizeArt.Crown, -130, -150, 150, -22);
        canvas.Sparkle();
    }

    static void Gold(SKCanvas canvas)
    {
        canvas.Footing(0, 222, 560);
        for (var step = 0; step < 3; step++)
        {
            var (x, height) = (step * 180 - 180, 80 + step * 80);
            canvas.Plump(Box(x, 220 - height / 2f, 176, height, 20), Lilac, 8);
            canvas.Fit(PrizeArt.Coins(step + 1), x, 140 - height - 6 * step, 230 + 20 * step);
        }
        canvas.Twinkle(-130, -150, 62);
    }

    static void Crown(SKCanvas canvas)
    {
        canvas.Footing(0, 222, 460);
        canvas.Plump(Box(0, 160, 460, 120, 56), Theme.Stop, 10);
        canvas.Fit(PrizeArt.Crown, 0, -30, 440);
        canvas.Sparkle();
    }

    static void Builder(SKCanvas canvas)
    {
        canvas.Footing(0, 222, 480);
        canvas.Fit(IconArt.Wand, 20, -110, 280);
        canvas.Fit(IconArt.Heart, -140, -30, 190, -14);
        canvas.Fit(IconArt.MoreBelt, 140, -20, 200, 14);
        canvas.Plump(Box(0, 130, 440, 180, 26), Bronze, 10);
        canvas.Plump(Box(0, 52, 490, 56, 20), Cream, 8);
        canvas.Plump(Shapes.Star(new(0, 152), 56, 28, 5, 6), Brass);
        canvas.Sparkle();
    }
}
