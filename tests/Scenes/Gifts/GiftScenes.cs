/*
 * Five scripted tours of the gift and prompt windows, all built on the same event scene base with
 * an event name and two numbers. Install runs the base installation first and then adds what the
 * tour needs: a gift kind lifted through QuietGifts, a calendar of news rows, or another server
 * address. Play acts as the player: it waits for a window or a state, clicks or types, steps the
 * host while things move, and passes a picture name to shoot at each stop. Each stop relies on the
 * state the one before it left behind.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Meta.DailyBonus;
using Game.Meta.DailyRewards;
using Game.Meta.EmailCollection;
using Game.Meta.Gifts;
using Game.Meta.MailBox;
using Game.Meta.RateUs;
using Game.Meta.RewardBox;

namespace Scenes.Gifts;

public sealed class DailyBonusTestScene() : EventTestScene("DailyBonus", 12, 100)
{
    public override string About => "the daily bonus: claim a day, then move the clock in the admin panel";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietGifts.Lift(services, QuietGifts.Kinds.DailyBonus);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<DailyBonusWindow>(host);
        host.Step(40);
        shoot("-first");
        // Runs six times, for days 1 to 6, and each pass ends by moving the clock one day on and
        // waiting for the window to come back, so the clock is six days ahead after the loop. Only
        // passes 1 to 4 claim a gift; passes 5 and 6 just close the window and let the day go by.
        for (var day = 1; day < 7; day++)
        {
            if (day < 5)
                host.Click(host.Find<DailyBonusItemView>(view => view.State == GiftState.Available));
            CloseWindows(host);
            WinLevelsAndGoHome(host, 0);
            host.Clock.UtcNow += TimeSpan.FromDays(1);
            host.WaitFor<DailyBonusWindow>();
        }
        host.Step(60);
        shoot("-week");
        // The parent check picks the square button inside the bonus window, since the screen
        // behind it may have square buttons too.
        host.Click(host.Find<SquareButton>(button => button.Object.FindInParents<DailyBonusWindow>() != null));
        host.WaitFor<DailyBonusInfoWindow>();
        shoot("-info");
    }
}

public sealed class DailyRewardTestScene() : EventTestScene("DailyBonus", 13, 100)
{
    public override string About => "the free gift of the day and the chain of advert gifts";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietGifts.Lift(services, QuietGifts.Kinds.DailyReward);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<DailyRewardWindow>(host);
        shoot("-fresh");
        host.Press(Key.Enter);
        host.Click(host.Find<Game.Adverts.AdvertPlacementView>());
        host.Click("ads.card.collect");
        host.Step(180);
        shoot("-chain");
        CloseWindows(host);
        shoot("-home");
    }
}

public sealed class MailTestScene() : EventTestScene("DailyBonus", 12, 100)
{
    public override string About => "the mail box with a greeting and a gift; the admin panel shows the other kinds";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        // The time is read from the loop's own clock, so the calendar's moment lies one minute
        // behind game time rather than machine time.
        var calendar = new TestCalendar(services.Get<Loop>().Clock.UtcNow.AddMinutes(-1));
        calendar
            .SetRows(
                """{"Type": "NewsMessage", "Content": "Welcome"}""",
                """{"Type": "NewsMessage", "Content": "Gift"}"""
            )
            .Install(services);
        // The calendar has to outlive Install because the running game uses it, so it is disposed
        // only when the container closes.
        services.Closing += _ => calendar.Dispose();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // Holds only when there is exactly one mail button and its state is REWARDS; with no
        // button, or two, the wait goes on.
        host.Until(() => host.FindAll<MailBoxButton>() is [{ State: MailBoxButton.REWARDS }]);
        CloseWindows(host);
        host.Click(host.Find<MailBoxButton>());
        host.WaitFor<MailBoxWindow>();
        // The rows are looked up once, and their position goes into the picture names: two rows
        // give -list0, -message0, -list1 and -message1. Enter and the 40 steps let a message go
        // before the next list picture is taken.
        foreach (var (index, row) in host.FindAll<NewsMessageView>().Index())
        {
            shoot($"-list{index}");
            host.Click(row);
            host.WaitFor<NewsMessageWindow>();
            shoot($"-message{index}");
            host.Press(Key.Enter);
            host.Step(40);
        }
    }
}

public sealed class HiddenGiftTestScene() : EventTestScene("DailyBonus", 78, 100)
{
    public override string About => "a level with a reward box: press play and clear the glowing tray";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietGifts.Lift(services, QuietGifts.Kinds.RewardBox);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WinLevelsAndGoHome(host, 0);
        host.StartLevel();
        host.Step(120);
        shoot("-level");
        host.ClearRewardBox();
        host.Step(25);
        shoot("-trail");
        host.WaitFor<RewardBoxChainScreen>();
        host.Step(60);
        shoot("-tutorial");
        host.Click("gift.claim");
        host.Click("ads.card.collect");
        host.Step(120);
        shoot("-second");
        CloseWindows(host);
        shoot("-widget");
        // Shows the screen straight from a model with a single pack of 75 coins, so no second
        // level has to be played for this picture.
        host.Get<WindowManager>()
            .Show(
                new RewardBoxScreenModel(
                    "scene",
                    [new ConsumablePack(Game.Items.GameItems.Coins, 75)],
                    nameof(RewardBoxScreen)
                )
            );
        host.Step(40);
        shoot("-single");
    }
}

public sealed class PromptsTestScene() : EventTestScene("DailyBonus", 76, 100)
{
    public override string About => "the prompts for an e-mail address and a rating";

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        services.Get<ServerConfig>().SetAddress(PostOfficeClient.PostOffice, "builtin://nowhere");
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<EmailCollectionMainWindow>(host);
        host.Canvas.Theme = Theme.Dark;
        // Type takes no target, so the field must be clicked first to receive the text.
        host.Click(host.Find<TextField>());
        host.Type("pip@example");
        host.Click("email.main.submit");
        host.Step(10);
        shoot("-email");
        (string Name, WindowModel Model)[] others =
        [
            ("-sent", new EmailCollectionSuccessWindowModel()),
            ("-rate", new RateUsWindowModel("scene")),
            ("-support", new TechSupportWindowModel("scene")),
        ];
        // Each window is opened directly by its model, after the previous ones are closed so that
        // they don't overlap in the picture. The dark theme set above stays on for all three.
        foreach (var (name, model) in others)
        {
            CloseWindows(host);
            host.Get<WindowManager>().Show(model);
            host.Step(40);
            shoot(name);
        }
    }
}
