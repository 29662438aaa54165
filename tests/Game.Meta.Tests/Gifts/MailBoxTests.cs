using Game.Meta.DailyBonus;
using Game.Meta.MailBox;
using Xunit;

namespace Game.Meta.Tests.Gifts;

public sealed class MailBoxTests : IDisposable
{
    readonly EventGame _game = new(typeof(DailyBonusModel), """{"Type": "DailyBonus"}""");

    MailBoxManager MailBox => _game.Host.Get<MailBoxManager>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_greeting_is_read_and_the_gift_is_claimed_once()
    {
        _game.Calendar.SetRows(Row("Welcome"), Row("Gift"));
        _game.StartAtHome(3).CloseWindows();
        Assert.Empty(_game.Windows);
        Assert.Equal(MailBoxButton.REWARDS, _game.Host.Find<MailBoxButton>().State);

        Read("Gift", "gift.claim");
        Assert.Equal(MailBoxButton.NOTIFY, _game.Host.Find<MailBoxButton>().State);
        Read("Welcome", "button.ok");
        _game.Start();
        Read("Gift", "button.ok");

        Assert.Equal(100, _game.PaidBy("news"));
        Assert.Equal(MailBoxButton.DEFAULT, _game.Host.Find<MailBoxButton>().State);
        Assert.All(MailBox.GetActiveMessageModels(), message => Assert.False(message.Record.Notify));
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Assert.False(MailBox.HasUnseenMessage() || MailBox.HasMessageWithUnclaimedReward());
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData("Direct", "https://example.org/news", "mailbox.open", 1)]
    [InlineData("Direct", "file:///usr/bin/true", "mailbox.open", 0)]
    [InlineData("Update", "", "button.ok", 0)]
    public void Only_web_pages_and_an_existing_store_are_opened(string type, string link, string button, int opened)
    {
        Post($""" "Type": "{type}", "LinkURL": "{link}" """);
        _game.StartAtHome(3);

        Read("Note", button);

        Assert.Equal(opened, _game.Installation.Device.Platform.OpenedUrls.Count);
    }

    [Fact]
    public void A_link_to_an_event_is_listed_while_it_runs_and_opens_it()
    {
        Post(""" "Type": "Event", "ReferencedEventId": "DailyBonus" """);
        _game.StartAtHome(3);
        Assert.Empty(MailBox.GetActiveMessageModels());
        _game.Player.SkipTo(12);
        _game.Player.GoHome();

        Open("Note");
        _game.Host.Click("mailbox.open");
        _game.Host.WaitFor<DailyBonusWindow>();
        _game.Host.Step(30);

        Assert.Empty(_game.Host.FindAll<MailBoxWindow>());
    }

    [Theory, InlineData("Simple"), InlineData("Direct")]
    public void A_special_message_opens_by_itself_and_its_button_completes_it(string type)
    {
        Post(
            $$""" "Type": "{{type}}", "AutoOpen": true, "DisplayTriggers": [{"Trigger": "GameStateChangedTrigger"}] """
        );
        _game.StartAtHome(3).Host.WaitFor<NewsMessageWindow>();

        _game.Host.Click("button.ok");
        _game.Host.Step(60);

        Assert.Single(_game.Host.Events("news_fulfill"));
        Assert.Empty(_game.Start().Host.Get<MailBoxManager>().GetActiveMessageModels());
    }

    [Fact]
    public void The_admin_panel_shows_a_message_of_each_kind()
    {
        var shown = _game.StartAtHome(3).Host.Get<MailBoxCheats>().Show(Enum.GetValues<NewsType>());
        _game.CloseWindows();

        Assert.True(shown.IsCompletedSuccessfully);
        Assert.Equal(5, _game.Windows.OfType<NewsMessageWindowModel>().Count());
    }

    static string Row(string content) => $$"""{"Type": "NewsMessage", "Content": "{{content}}"}""";

    void Post(string fields) =>
        _game
            .Calendar.SetRows(Row("Note"), """{"Type": "DailyBonus"}""")
            .Write(
                "Note/NewsMessageConfig.json",
                $$$"""{"NewsMessageConfig": {"TitleTextKey": "mock.news.title", {{{fields}}} }}"""
            );

    void Open(string id)
    {
        _game.CloseWindows();
        _game.Host.Click(_game.Host.Find<MailBoxButton>());
        _game.Host.WaitFor<MailBoxWindow>();
        _game.Host.Click(_game.Host.Find<NewsMessageView>(row => row.Model.ID == id));
        _game.Host.WaitFor<NewsMessageWindow>();
    }

    void Read(string id, string button)
    {
        Open(id);
        _game.Host.Click(button);
        _game.CloseWindows();
    }
}
