namespace Game.Home;

/// <summary>The slots of the home screen's HUD, which an <see cref="Widgets.IWidgetProvider"/> fills.</summary>
public static class HomeRoots
{
    /// <summary>The column of events and quests. It shrinks when it is full.</summary>
    public const string Left = "top_left";

    /// <summary>The column of offers, passes and gifts. Many offers are shown a few at a time.</summary>
    public const string Right = "top_right";

    /// <summary>A strip between the columns, up to 660 wide.</summary>
    public const string Top = "meta_top";

    /// <summary>One widget on each side of the play button.</summary>
    public const string PlayLeft = "meta_play_left",
        PlayRight = "meta_play_right";

    /// <summary>The corners beside the counters, 124 wide.</summary>
    public const string Avatar = "meta_avatar",
        Settings = "meta_settings";

    /// <summary>The banners of the events tab.</summary>
    public const string Events = "meta_events";
}
