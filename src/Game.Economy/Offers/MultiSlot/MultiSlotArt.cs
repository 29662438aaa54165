using Engine.Graphics;
using Game.Items;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Economy.Offers;

/// <summary>The token of the chain, and the pictures of its window.</summary>
static class MultiSlotArt
{
    public const string FlyingToken = "offer.token";

    public static readonly Item Token = GameItems.Create(
        "5d0c7f3e9a6b4c21b8e4f1a27c93d650",
        "Trail gem",
        PrizeArt.Gem(Pink, 0)
    );

    /// <summary>Points to the right.</summary>
    public static Recipe Arrow =>
        Figure("chain.arrow", 56, 56, canvas => canvas.Plump(Corners(7, -18, -26, 26, 0, -18, 26), Brass, 0), bleed: 8);

    public static void Install(DependencyContainer project)
    {
        var assets = project.Get<AssetRegistry>();
        project.AddItems([Token]);
        assets.AddHero("offer.trail", Trail, canvas => canvas.Fit(PrizeArt.Gem(Pink, 0), 0, 0, 140));
        assets.Add(
            new(
                FlyingToken,
                FlyingToken,
                typeof(Picture),
                () => new Picture(Token.Sprite) { Place = Place.Center(90, 90) },
                IsTemplate: true
            )
        );
    }

    static void Trail(SKCanvas canvas)
    {
        canvas.Footing(0, 222, 520);
        canvas.Fit(PrizeArt.Chest(Azure, open: true), 30, 0, 470);
        canvas.Fit(PrizeArt.Gem(Pink, 0), -220, 150, 170, -14);
        canvas.Fit(PrizeArt.Gem(Pink, 0), -250, -20, 110, 12);
        canvas.Fit(PrizeArt.Gem(Pink, 0), -210, -150, 76, -20);
        canvas.Twinkle(250, -150, 56);
    }
}
