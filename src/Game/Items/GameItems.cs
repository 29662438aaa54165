using Engine.Graphics;

namespace Game.Items;

/// <summary>All items a player can own. The GUIDs are stored in saves and configurations; never change them.</summary>
public static class GameItems
{
    public static readonly Item Coins = new("bae6fed5b9d24cd1bf8207ca633cbe8e", "Coins", new(IconArt.Coin));
    public static readonly Item Lives = new("ece3148c79d1461f9f68288623310ef7", "Lives", new(IconArt.Heart));
    public static readonly Item Wand = new("75adbd1196e74e56942389953cef7e5d", "Wand", new(IconArt.Wand));
    public static readonly Item MoreBelt = new("5478c222a16d4f85ba44d07d828077ce", "More belt", new(IconArt.MoreBelt));
    public static readonly Item Storage = new("0f343cd18cdc41f9b672503bfdfe4522", "Storage", new(IconArt.Storage));

    public static IReadOnlyList<Item> All => [Coins, Lives, Wand, MoreBelt, Storage];
}
