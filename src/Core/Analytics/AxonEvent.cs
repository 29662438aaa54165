namespace Core.Analytics;

/// <summary>The names of the events that the advert network accepts.</summary>
static class AxonEvent
{
    public const string LEVEL_START = "level_start";
    public const string LEVEL_COMPLETE = "level_complete";
    public const string VIRTUAL_RESOURCE_TRANSACTION = "virtual_resource_transaction";
    public const string TUTORIAL_COMPLETE = "tutorial_complete";
    public const string ENERGY_DEPLETED = "energy_depleted";
    public const string USE_PROP = "use_prop";
    public const string GAME_SHOP_ENTER = "game_shop_enter";
    public const string REWARDED_AD_OPPORTUNITY = "rewarded_ad_opportunity";
    public const string AD_VIEW = "ad_view";
    public const string AD_CLICKED = "ad_clicked";
    public const string PAGE_VIEW = "page_view";
    public const string VIEW_ITEM = "view_item";
    public const string BEGIN_CHECKOUT = "begin_checkout";
    public const string PURCHASE = "purchase";
    public const string APP_OPEN = "app_open";
    public const string PRODUCT_REVIEW = "product_review";
    public const string GROUP_JOINED = "group_joined";
}

/// <summary>The resource types that the advert network accepts.</summary>
static class AxonResource
{
    public const string COINS = "COINS";
    public const string GEMS = "GEMS";
    public const string ENERGY = "ENERGY";
    public const string HEARTS = "HEARTS";
    public const string XP = "XP";
    public const string TOKENS = "TOKENS";
    public const string KEYS = "KEYS";
    public const string MATERIALS = "MATERIALS";
    public const string TICKETS = "TICKETS";
    public const string OTHER = "OTHER";
}
