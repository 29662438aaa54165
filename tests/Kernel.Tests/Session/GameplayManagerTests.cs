using Kernel.Level;
using Kernel.Tests.Level;

namespace Kernel.Tests.Session;

public sealed class GameplayManagerTests
{
    /// <summary>Two cells hold each other's block.</summary>
    [Fact]
    public void A_level_is_won_by_tapping()
    {
        var data = new TestLevel();
        data.Container("0:1 1:0");
        using var session = new TestSession(data.Data).Begin();

        foreach (var slot in data.Data.CellSlots) Assert.True(session.Tap(slot.ID));
        session.Host.Until(() => session.Level.Locked == LockedValue.Win);
    }
}
