using Engine.Graphics;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Economy.Offers;

/// <summary>The pictures that an offer's look can name.</summary>
public static class OfferArt
{
    public const string DefaultHero = "offer.chest";

    /// <summary>The size for which heroes are drawn, around their middle.</summary>
    public const float HeroWidth = 600,
        HeroHeight = 480;

    /// <summary>Registers a hero, and a small copy of it for widgets and shop entries.</summary>
    /// <param name="emblem">Draws the emblem in a box of 160, if the hero is too detailed for that size.</param>
    public static void AddHero(
        this AssetRegistry assets,
        string name,
        Action<SKCanvas> draw,
        Action<SKCanvas>? emblem = null
    )
    {
        var hero = Figure(name, HeroWidth, HeroHeight, draw);
        Add(hero);
        Add(Figure(EmblemOf(name), 160, 160, emblem ?? (canvas => canvas.Put(hero, 0, 0, 0.29f))));

        void Add(Recipe recipe)
        {
            Sprite sprite = recipe;
            assets.Add(new(recipe.Key, recipe.Key, typeof(Picture), () => new Picture(sprite), IsTemplate: true));
        }
    }

    /// <summary>Draws a picture as large as fits into a box around a point.</summary>
    public static void Fit(this SKCanvas canvas, Recipe picture, float x, float y, float size, float degrees = 0) =>
        canvas.Put(picture, x, y, size / Math.Max(picture.Size.Width, picture.Size.Height), degrees);

    /// <summary>Draws a few stars around a hero.</summary>
    public static void Sparkle(this SKCanvas canvas)
    {
        canvas.Twinkle(-170, -190, 62);
        canvas.Twinkle(250, -70, 44);
        canvas.Twinkle(-262, 30, 34);
    }

    internal static string EmblemOf(string hero) => $"{hero}.emblem";

    /// <summary>Returns a registered picture. An unknown name gives the default hero.</summary>
    internal static Sprite? Find(string name)
    {
        var reference = new TemplateReference(name);
        var picture = (reference.IsReferenceExist() ? reference : new(DefaultHero)).Load();
        picture.Object.Destroy();
        return (picture as Picture)?.Sprite;
    }

    internal static void Register(AssetRegistry assets)
    {
        assets.AddHero(
            DefaultHero,
            canvas => Treasure(canvas, PrizeArt.Chest(Theme.Stop, open: true)),
            Alone(() => PrizeArt.Chest(Theme.Stop, open: true))
        );
        assets.AddHero(
            "offer.rescue",
            canvas => Treasure(canvas, PrizeArt.Sack(Mint)),
            Alone(() => PrizeArt.Sack(Mint))
        );
        assets.AddHero(
            "offer.coins",
            canvas => Treasure(canvas, PrizeArt.Coins(3)),
            Alone(() => PrizeArt.Coins(3), 176)
        );
        assets.AddHero("offer.gift", Gifts, Alone(() => IconArt.Gift, 132));
        assets.AddHero("offer.boosters", Boosters);
        assets.AddHero("offer.tickets", Tickets, Alone(() => PrizeArt.Ticket));
        assets.AddHero("offer.cinema", Cinema);
    }

    static Action<SKCanvas> Alone(Func<Recipe> picture, float size = 150) =>
        canvas => canvas.Fit(picture(), 0, 0, size);

    static void Treasure(SKCanvas canvas, Recipe prize)
    {
        canvas.Footing(0, 222, 460);
        canvas.Fit(prize, 0, 0, 500);
        canvas.Fit(PrizeArt.Coin, -250, -130, 74, -20);
        canvas.Fit(PrizeArt.Coin, 240, -180, 60, 24);
        canvas.Sparkle();
    }

    static void Gifts(SKCanvas canvas)
    {
        canvas.Footing(0, 218, 440);
        Present(canvas, -170, 130, 170, Azure, -8);
        Present(canvas, 20, 50, 310, Theme.Stop, 4);
        canvas.Sparkle();
    }

    static void Present(SKCanvas canvas, float x, float y, float size, Tone paper, float degrees) =>
        canvas.Turned(degrees, new(x, y), () =>
        {
            var lid = y - size * 0.36f;
            Both(side => canvas.Turned(side * -28, new(x, lid - size * 0.1f), () =>
                {
                    canvas.Plump(Egg(x + side * size * 0.2f, lid - size * 0.17f, size * 0.42f, size * 0.26f), Brass);
                    canvas.Flat(
                        Egg(x + side * size * 0.2f, lid - size * 0.17f, size * 0.2f, size * 0.09f),
                        Brass.Outline
                    );
                }));
            canvas.Plump(Box(x, y + size * 0.1f, size * 0.9f, size * 0.8f, size * 0.07f), paper, 8);
            canvas.Plump(Box(x, y + size * 0.11f, size * 0.18f, size * 0.8f, 4), Brass, 0, 2);
            canvas.Plump(Box(x, lid, size * 1.04f, size * 0.24f, size * 0.06f), paper, 8);
            canvas.Plump(Box(x, lid + 2, size * 0.22f, size * 0.27f, 6), Brass, 0, 2);
        });

    static void Boosters(SKCanvas canvas)
    {
        canvas.Footing(0, 218, 500);
        canvas.Fit(IconArt.Wand, 10, -40, 400);
        canvas.Fit(IconArt.MoreBelt, -160, 110, 240, -10);
        canvas.Fit(IconArt.Storage, 150, 110, 240, 10);
        canvas.Sparkle();
    }

    static void Tickets(SKCanvas canvas)
    {
        canvas.Fit(PrizeArt.Ticket, 50, -30, 400, 30);
        canvas.Fit(PrizeArt.Ticket, -20, 60, 460);
        canvas.Sparkle();
    }

    static void Cinema(SKCanvas canvas)
    {
        canvas.Footing(0, 218, 440);
        Both(side =>
        {
            canvas.Plump(Tube($"M0 -110 L{side * 90} -205", 14), Silver);
            canvas.Plump(Disc(side * 90, -205, 22), Theme.Stop);
            canvas.Plump(Box(side * 130, 196, 56, 50, 14), Night);
        });
        canvas.Plump(Box(0, 30, 460, 320, 64), Flame, 12);
        canvas.Hollow(Box(-36, 30, 320, 244, 46), Night.Tint, Flame.Specular, 8);
        canvas.Glow(-36, 30, 130, Azure.Tint);
        canvas.Plump(Corners(16, -86, -44, 46, 30, -86, 104), Cream, 6);
        canvas.Plump(Disc(176, -24, 26), Brass);
        canvas.Plump(Disc(176, 52, 26), Mint);
        canvas.Sparkle();
    }
}
