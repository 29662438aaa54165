using Game.Bank;
using Game.Items;

namespace Game.Core.UI;

/// <summary>The lives and coins counters of a HUD.</summary>
public sealed class CoreCounters : Row
{
    public CoreCounters()
    {
        Gap = 20;
        // Leaves room for the countdown that hangs below the lives.
        Padding = new(0, 0, 0, 18);
        Pack = Align.Center;
        Add([Lives, Coins]);
        Coins.Object.Add(new BankItemWidgetAccess());
    }

    public Vip.VipRechargeableWidget Lives { get; } = new();
    public ItemWidget Coins { get; } = new(GameItems.Coins);
}
