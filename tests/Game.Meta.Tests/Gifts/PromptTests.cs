using System.Net;
using System.Net.Sockets;
using Engine.Graphics;
using Game.Core;
using Game.Core.UI;
using Game.Items;
using Game.Meta.EmailCollection;
using Game.Meta.RateUs;
using Xunit;

namespace Game.Meta.Tests.Gifts;

public sealed class PromptTests
{
    const string Store = """{"Store": "https://example.org/game"}""";

    [Fact]
    public void Without_addresses_nothing_is_asked()
    {
        using var player = Player.AtHome(80);
        player.EnterLevel();
        player.Host.WinLevel();

        Assert.Empty(player.Host.EventNames("rate_us").Concat(player.Host.EventNames("email")));
    }

    [Fact]
    public void The_rating_prompt_follows_a_win_and_opens_the_store_once()
    {
        using var content = new ChangedContent("StoreConfig.json", Store);
        using var player = Player.AtHome(40, device: content.Device);
        player.EnterLevel();

        player.Get<IGameplayWinLoseManager>().Win("test").Forget();
        player.Host.Click("rateus.rate");
        player.Host.WaitFor<WinScreen>();
        player.SkipTo(45);
        player.EnterLevel();
        player.Host.WinLevel();

        Assert.Equal(["https://example.org/game"], content.Device.Platform.OpenedUrls);
        Assert.Equal(["rate_us_show", "rate_us_rate"], player.Host.EventNames("rate_us"));
    }

    [Fact]
    public void The_rating_prompt_comes_once_a_week_and_three_times_in_all()
    {
        using var content = new ChangedContent("StoreConfig.json", Store);
        using var player = Player.AtHome(3, device: content.Device);
        var asked = new List<int>();

        for (var won = 35; won <= 75; won += 5)
        {
            player.SkipTo(won + 1);
            player.Host.Clock.UtcNow += TimeSpan.FromDays(4);
            var prompt = player.Host.Get<RateUsManager>().TryShowWindow("test");
            if (prompt.IsCompleted)
                continue;
            asked.Add(won);
            player.Host.Click("rateus.later");
            player.Host.Until(prompt);
        }

        Assert.Equal([40, 50, 60], asked);
        Assert.Empty(player.Host.Events("rate_us_support_show"));
    }

    [Fact]
    public void A_remote_list_replaces_the_triggers_of_the_rating_prompt()
    {
        using var content = new ChangedContent("StoreConfig.json", Store);
        using var calendar = new TestCalendar(new DateTime(2024, 1, 1)).SetParameters(
            """{"RateUsConfig:RateUsConfig": {"Triggers": [{"Trigger": "GameStateChangedTrigger"}]}}"""
        );
        using var player = Player.AtHome(6, calendar.Install, content.Device);
        player.Host.Click("rateus.later");

        calendar.SetParameters("""{"RateUsConfig:RateUsConfig": {"Triggers": []}}""");
        player.Host.Get<Services.Kestrane.KestraneManager>().ForcePush();
        player.Host.Step(60);
        player.SkipTo(11);
        player.GoHome();
        player.Host.Step(60);

        Assert.Single(player.Host.Events("rate_us_show"));
    }

    [Fact]
    public void An_address_is_registered_after_failures_and_its_link_pays_once()
    {
        var reply = Reply.Text("<html>");
        var inbox = new LinkInbox();
        using var server = new LoopbackServer(_ => reply);
        using var player = Player.AtHome(76, project =>
        {
            Install(project, server);
            project.Bind(inbox);
        });
        var (host, before) = (player.Host, player.CountOf(GameItems.Coins));
        host.WaitFor<EmailCollectionMainWindow>();
        host.Click(host.Find<TextField>());
        host.Type("pip @example.org");
        host.Click("email.main.submit");
        Assert.Empty(server.Calls);
        host.Click(host.Find<Toggle>());

        Submit("email.error.btn.continue");
        reply = Reply.Text("""{"apiCode": "EMAIL_ALREADY_REGISTERED"}""", 409);
        Submit("email.duplicate.btn.continue");
        reply = Reply.Text("""{"userId": "1"}""");
        Submit("email.error.btn.continue");
        reply = Reply.Text("""{"userId": "1", "status": "NEW"}""");
        Submit("event.continue");
        for (var i = 0; i < 2; i++)
        {
            inbox.Post(DeeplinkGenerator.Generate(new EmailCollectionDeeplink()));
            host.Step(120);
            host.Press(Key.Escape);
            host.Step(120);
        }

        Assert.Equal("pip@example.org", (string?)Json.Parse(server.Calls[^1].Body)["email"]);
        Assert.Equal("/email/register", server.Calls[^1].Uri.AbsolutePath);
        Assert.Equal(300, player.CountOf(GameItems.Coins) - before);

        void Submit(string answer)
        {
            host.Click("email.main.submit");
            host.Click(answer);
            host.Step(30);
        }
    }

    [Fact]
    public void A_silent_service_times_out_and_the_window_returns_after_its_cooldown()
    {
        var config = File.ReadAllText(Content.Find().PathOfConfig<EmailCollectionConfig>());
        using var content = new ChangedContent(
            "EmailCollectionConfig.json",
            config.Replace("\"RequestTimeout\": 5", "\"RequestTimeout\": 1")
        );
        using var server = new LoopbackServer(_ => Reply.NotFound);
        // Accepts connections and never answers. The loopback server holds the frames until each attempt has ended.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var player = Player.AtHome(76, project => Install(project, server), content.Device);
        var host = player.Host;
        host.Get<ServerConfig>().SetAddress("PostOffice", $"http://{silent.LocalEndpoint}");
        host.WaitFor<EmailCollectionMainWindow>();
        host.Find<TextField>().Value = "pip@example.org";
        host.Click(host.Find<Toggle>());

        host.Click("email.main.submit");
        host.Press(Key.Escape);
        host.Click("email.error.btn.continue", frames: 3000);
        host.Step(30);
        Assert.Single(host.FindAll<EmailCollectionMainWindow>());
        host.Press(Key.Escape);
        host.Step(30);

        foreach (var shown in (int[])[1, 2])
        {
            host.Clock.UtcNow += TimeSpan.FromDays(2);
            player.GoHome();
            host.Step(60);
            Assert.Equal(shown, host.Events("email_collection_show").Count);
        }
    }

    [Fact]
    public void A_registration_that_is_cancelled_by_a_level_ends_with_the_error_prompt()
    {
        using var server = new LoopbackServer(_ => Reply.NotFound);
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        using var player = Player.AtHome(76, project => Install(project, server));
        var host = player.Host;
        host.Get<ServerConfig>().SetAddress("PostOffice", $"http://{silent.LocalEndpoint}");
        host.WaitFor<EmailCollectionMainWindow>();
        host.Find<TextField>().Value = "pip@example.org";
        host.Click(host.Find<Toggle>());
        host.Click("email.main.submit");

        var level = new CoreStateParams(new GameParams(player.Progression.ActiveLevelID, "test"));
        host.Until(host.Get<IGameStateGateway>().EnterCore(level, GameplayEntryOptions.None));

        host.Click("email.error.btn.continue", frames: 3000);
        player.WaitForLevel();
    }

    [Fact]
    public void A_confirmation_without_a_configured_reward_stays_owed()
    {
        using var content = new ChangedContent("EmailCollectionConfig.json", "{}");
        using var player = Player.AtHome(
            76,
            project => project.Get<ServerConfig>().SetAddress("PostOffice", "builtin://nowhere"),
            content.Device
        );
        player.Host.Expect("Segments has no reward");

        player
            .Host.Services.Create<EmailCollectionDeeplinkExecutor>()
            .Execute(new EmailCollectionDeeplink(), isCold: false)
            .Forget();

        Assert.True(player.Get<EmailCollectionManager>().Record is { RewardPending: true, IsConfirmed: false });
    }

    [Theory]
    [InlineData(" pip.fox+1@example.org ", true)]
    [InlineData("pip@bücher.de", true)]
    [InlineData("pip\n@example.org", false)]
    [InlineData("a@b@example.org", false)]
    [InlineData("pip..fox@example.org", false)]
    [InlineData(".pip@example.org", false)]
    [InlineData("pip@-example.org", false)]
    [InlineData("pip@example", false)]
    [InlineData("pip@", false)]
    public void Addresses_are_checked(string address, bool isValid) =>
        Assert.Equal(isValid, EmailValidator.IsValidEmail(address));

    [Theory]
    [InlineData(64, 63, true)]
    [InlineData(65, 63, false)]
    [InlineData(64, 64, false)]
    public void The_parts_of_an_address_have_limits(int local, int label, bool isValid) =>
        Assert.Equal(isValid, EmailValidator.IsValidEmail($"{new string('a', local)}@{new string('b', label)}.org"));

    // Without events, whose windows would come first.
    static void Install(DependencyContainer project, LoopbackServer server)
    {
        var calendar = new TestCalendar(new DateTime(2024, 1, 1));
        calendar.Install(project);
        project.Closing += _ => calendar.Dispose();
        server.Install(project, "PostOffice");
    }
}
