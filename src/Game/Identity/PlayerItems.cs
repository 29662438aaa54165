using Engine.Graphics;
using Game.Art;
using Game.Items;
using SkiaSharp;

namespace Game.Identity;

/// <summary>The avatars and frames. The GUIDs are stored in saves and configurations; never change them.</summary>
public static class PlayerItems
{
    public static readonly Item Cat = Avatar("9f0d06fd2154b6dcba469dc05fbcd440", Critter.Cat);
    public static readonly Item Frog = Avatar("1e7bcf9dd7197ae846291033c45763b7", Critter.Frog);
    public static readonly Item Owl = Avatar("0c742211808263b12ad7c7900161f8a3", Critter.Owl);
    public static readonly Item Bunny = Avatar("2cd9cc420e9fee41701dcd76ae63e8d7", Critter.Bunny);
    public static readonly Item Fox = Avatar("8cbe16d4ed55c6bb7e7da2e33a0328de", Critter.Fox);
    public static readonly Item Penguin = Avatar("2b4d989a882e40983b94526ccba571f6", Critter.Penguin);
    public static readonly Item Pig = Avatar("f337315f043ee4ca493336d4744b5332", Critter.Pig);
    public static readonly Item Dragon = Avatar("e69312093aa377aa76fb0bbbe3822477", Critter.Dragon);
    public static readonly Item Bear = Avatar("a06d87ffb37a0c6c634da593a73b195c", Critter.Bear);
    public static readonly Item Robot = Avatar("de910042736e8b21f5b54885104589b7", Critter.Robot);
    public static readonly Item Chick = Avatar("a20c018da5a68c919d28510ade7c44c8", Critter.Chick);
    public static readonly Item Mole = Avatar("8a7823e86a15122a638915432cb53496", Critter.Mole);

    public static readonly Item PlainFrame = Frame("fa4cd416f58f188e8c58477a92fb4015", "Plain", Toy.Milk);
    public static readonly Item GreenFrame = Frame("449ae0084754378308cad5322603fe10", "Green", Theme.Go);
    public static readonly Item AzureFrame = Frame("ae79b5d077b41c4ec709bcf359333c9b", "Azure", Toy.Azure);
    public static readonly Item PinkFrame = Frame("80753e4553de2c5787b904bd7468eee7", "Pink", Toy.Pink, Emblems.Heart);
    public static readonly Item BronzeFrame = Frame(
        "9f55e15efe0151e4106fa1fcc4a14959",
        "Bronze",
        Toy.Bronze,
        Emblems.Star
    );
    public static readonly Item SilverFrame = Frame(
        "b1ae0a943f8e8e6043efbc7af02c8990",
        "Silver",
        Toy.Silver,
        Emblems.Star
    );
    public static readonly Item GoldFrame = Frame("3e3d2d33ab375c4565ce7c7b157d461a", "Gold", Toy.Brass, Emblems.Star);
    public static readonly Item VipFrame = Frame("adf303ef807f0b16d9a98f3cf5f9dee8", "Vip", Toy.Lilac, Emblems.Gem);

    public static IReadOnlyList<Item> Avatars =>
        [Cat, Frog, Owl, Bunny, Fox, Penguin, Pig, Dragon, Bear, Robot, Chick, Mole];

    public static IReadOnlyList<Item> Frames =>
        [PlainFrame, GreenFrame, AzureFrame, PinkFrame, BronzeFrame, SilverFrame, GoldFrame, VipFrame];

    static Item Avatar(string guid, Critter who) => GameItems.Create(guid, $"Avatar_{who}", CastArt.Portrait(who));

    static Item Frame(string guid, string name, Tone tone, Func<SKPoint, float, SKPath>? emblem = null) =>
        GameItems.Create(guid, $"Frame_{name}", CastArt.Frame(name, tone, emblem));
}
