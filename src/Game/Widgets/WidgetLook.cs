namespace Game.Widgets;

public enum WidgetLook
{
    Running,

    /// <summary>A reward waits: the chip is green and the emblem hops.</summary>
    Claim,

    /// <summary>Time is running out: the chip is red.</summary>
    Ending,

    /// <summary>A padlock replaces the emblem. The chip should say what unlocks it.</summary>
    Locked,
}
