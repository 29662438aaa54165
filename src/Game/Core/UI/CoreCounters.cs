using Game.Items;

namespace Game.Core.UI;

/// <summary>The lives and coins counters of a HUD.</summary>
public sealed class CoreCounters : Row
{
    public CoreCounters()
    {
        Gap = 20;
        Pack = Align.Center;
        Add([Lives, Coins]);
    }

    public RechargeableWidget Lives { get; } = new(GameItems.Lives);
    public ItemWidget Coins { get; } = new(GameItems.Coins);
}
