/*
 * Attaches a counting badge and a plain one to a running game, then notifies and clears owners
 * through the display manager and reads back the number and the state.
 */
using Engine.Graphics;
using Game.Badges;
using Xunit;

namespace Game.Tests.Badges;

public class BadgeTests
{
    [Fact]
    public void A_badge_counts_the_owners_of_its_placement()
    {
        using var player = new Player();
        var badges = player.Host.Get<BadgeDisplayManager>();
        var (tab, widget) = (new BadgeViewCount("tab"), new BadgeView("a"));
        foreach (var view in (BadgeView[])[tab, widget])
        {
            player.Host.Canvas.Add(view);
            player.Host.Services.InjectTree(view.Object);
        }

        badges.Notify("a", "tab", "a");
        badges.Notify("b", "tab");
        // Repeated on purpose: the same owner counts once, so the tab shows 2 and not 3.
        badges.Notify("b", "tab");
        Assert.Equal(("2", BadgeView.READY), (tab.Object.Find<Label>()!.Words, widget.State));

        badges.ClearNotify("a", "tab", "a");
        Assert.Equal(("1", BadgeView.DISABLED), (tab.Object.Find<Label>()!.Words, widget.State));

        // Owner "b" still notifies, so only the ban can disable the badge.
        tab.SetDisplayAllowed(false);
        Assert.Equal(BadgeView.DISABLED, tab.State);
    }
}
