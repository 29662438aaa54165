/*
 * Checks the support feature in a whole running game, once by the web pages it opens and once
 * against a scripted help desk. The first test sets a server address and reads the query strings
 * of the URLs that the device recorded. The second gives ZendeskManager a ScriptedDesk, raises its
 * unread count while the game runs and listens for the signals.
 */
using System.Web;
using Game.Services.Support;
using Xunit;

namespace Game.Services.Tests.Support;

public sealed class SupportTests
{
    [Fact]
    public void A_ticket_opens_in_the_browser_with_its_tags_and_fields()
    {
        using var game = new Installation(project =>
        {
            project.UseRealNetwork();
            project.Get<ServerConfig>().SetAddress("Support", "https://help.test/game");
        });
        var support = game.Start().Host.Get<IZendeskManager>();
        support.CreateTicket();
        // Thirty days on the device's clock remove the newbie tag, so the first page carries it
        // and the second does not.
        game.Wait(TimeSpan.FromDays(30));
        support.OpenHelp();
        // Offline, the third request shows the no-internet text instead of opening a page, so the
        // comparison below still expects exactly two.
        game.Device.Platform.IsNetworkReachable = false;
        support.CreateTicket();
        game.Host.Until(() => game.Host.Shows("nointernet.text"));

        var pages = game.Device.Platform.OpenedUrls.ConvertAll(url => HttpUtility.ParseQueryString(new Uri(url).Query));
        var tags = $"{Device.Platform.ToLowerInvariant()},{Device.Version},EN,player,plimvo";
        Assert.Equal(
            [("conversation", $"{tags},newbie"), ("home", tags)],
            pages.Select(page => (page["screen"], page["tags"]))
        );
        Assert.Equal(5, pages[0].AllKeys.Count(key => char.IsDigit(key![0])));
        Assert.Equal(game.Host.Get<IProfileManager>().UserID, pages[0]["360010150217"]);
    }

    [Fact]
    public void A_reply_is_announced_once_until_support_is_opened()
    {
        var desk = new ScriptedDesk();
        using var player = new Player(project => project.Bind(desk, typeof(ISupportDesk)).OnlyFor<ZendeskManager>());
        var host = player.Host;
        var heard = host.Listen();
        // The count stays null until the player exists, so the announcement comes from entering
        // the state below. Entering it twice with the same count must still give one signal.
        desk.Unread = 2;
        for (var i = 0; i < 2; i++)
            host.Until(host.Get<IGameStateManager>().Enter<Empty.EmptyState, DefaultTransition>());
        Assert.Equal([ZendeskEventSignal.REQUEST_UPDATE], heard);

        var support = host.Get<IZendeskManager>();
        Assert.True(support.HasNewSupportMessages());
        support.OpenHelp();
        Assert.False(support.HasNewSupportMessages());
    }

    sealed class ScriptedDesk : ISupportDesk
    {
        public int? Unread { get; set; }
        public bool IsAvailable => true;

        public Task<bool> Initialize(SupportOptions options) => Task.FromResult(true);

        public void SetConversationTags(IReadOnlyList<string> tags) { }

        public Task SetConversationFields(IReadOnlyDictionary<string, string> fields) => Task.CompletedTask;

        public Task ShowConversation() => Task.CompletedTask;

        public Task ShowHome() => Task.CompletedTask;

        public Task<int?> GetUnreadMessageCount() => Task.FromResult(Unread);
    }
}
