using Engine.Graphics;

namespace Game.Items;

/// <summary>All items a player can own. The GUIDs are stored in saves and configurations; never change them.</summary>
public static class GameItems
{
    public static readonly Item Coins = Create(
        "bae6fed5b9d24cd1bf8207ca633cbe8e",
        "Coins",
        IconArt.Coin,
        Enumerable.Range(0, 6).Select(size => new SpriteData(PrizeArt.Coins(size), PackDisplay.HeapID(size), 1.3f))
    );
    public static readonly Item Lives = Create("ece3148c79d1461f9f68288623310ef7", "Lives", IconArt.Heart);
    public static readonly Item Wand = Create("75adbd1196e74e56942389953cef7e5d", "Wand", IconArt.Wand);
    public static readonly Item MoreBelt = Create("5478c222a16d4f85ba44d07d828077ce", "More belt", IconArt.MoreBelt);
    public static readonly Item Storage = Create("0f343cd18cdc41f9b672503bfdfe4522", "Storage", IconArt.Storage);

    public static readonly Item SkipTicket = Create("9c1e5b7a40d24f6c8a3e2d915b7f60c4", "Skip ticket", PrizeArt.Ticket);

    public static IReadOnlyList<Item> All => [Coins, Lives, Wand, MoreBelt, Storage, SkipTicket];

    /// <summary>Creates an item with the sprite variants that pack views ask for.</summary>
    public static Item Create(string guid, string name, Recipe icon, params IEnumerable<SpriteData> more) =>
        new(guid, name, new(icon), [new(icon, "ui"), new(PrizeArt.Unlimited(icon), "unlimited_ui"), .. more]);
}
