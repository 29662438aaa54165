namespace Game.Boosters;

/// <summary>Reports what happens to a booster, or asks its button for a highlight.</summary>
public sealed class HelperEvent : Event
{
    /// <summary>The booster is about to be tried.</summary>
    public const string APPLY = "HelperEvent.APPLY";
    public const string USED = "HelperEvent.USED";

    /// <summary>The booster was used for free, so no transaction follows.</summary>
    public const string APPLIED = "HelperEvent.APPLIED";
    public const string BOUGHT_FOR_COINS = "HelperEvent.BOUGHT_FOR_COINS";
    public const string BOUGHT_FOR_ADS = "HelperEvent.BOUGHT_FOR_ADS";
    public const string UNLOCK = "HelperEvent.UNLOCK";
    public const string UNLOCKED = "HelperEvent.UNLOCKED";
    public const string SHOW_BUY_WINDOW = "HelperEvent.SHOW_BUY_WINDOW";
    public const string SHOW_UNLOCK_WINDOW = "HelperEvent.SHOW_UNLOCK_WINDOW";
    public const string CLICK_UNLOCK_WINDOW = "HelperEvent.CLICK_UNLOCK_WINDOW";
    public const string HIGHLIGHT = "HelperEvent.HIGHLIGHT";
    public const string REMOVE_HIGHLIGHT = "HelperEvent.REMOVE_HIGHLIGHT";
    public const string SHOW_HIGHLIGHT_TUTORIAL = "HelperEvent.SHOW_HIGHLIGHT_TUTORIAL";
    public const string HIDE_HIGHLIGHT_TUTORIAL = "HelperEvent.HIDE_HIGHLIGHT_TUTORIAL";

    public HelperEvent(string type, HelperConfig config)
        : this(type, config.Item) => Config = config;

    public HelperEvent(string type, ItemReference helperReference)
        : base(type) => HelperReference = helperReference;

    public HelperConfig? Config { get; }
    public ItemReference HelperReference { get; }
}
