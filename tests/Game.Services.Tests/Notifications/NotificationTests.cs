using Engine.Graphics;
using Game.Items;
using Game.Services.Notifications;
using Xunit;

namespace Game.Services.Tests.Notifications;

public sealed class NotificationTests
{
    const long Hour = 3600;

    /// <summary>A local midnight on a device whose zone is UTC.</summary>
    const long Midnight = 20_000 * 24 * Hour;

    /// <summary>Hours are local and count from today's midnight; the plan is made at 01:00.</summary>
    [Theory]
    [InlineData(12, 13, "12 loud")]
    [InlineData(20, 21.5, "20 loud")]
    [InlineData(21.5, 23, "21.5 silent")]
    [InlineData(9, 10, "9 silent")]
    [InlineData(23, 34, "32 silent")]
    [InlineData(22.5, 32, "")]
    [InlineData(-50, 12, "8 silent")]
    [InlineData(-50, -40, "")]
    public void Deliveries_keep_to_local_hours_in_every_zone(double from, double to, string expected)
    {
        foreach (var zone in (int[])[-11, -8, 0, 9, 13])
        {
            var midnight = Midnight - zone * Hour;
            var plan = new NotificationPlanner(midnight + Hour, zone * Hour, []).Plan([
                Offer("a", midnight + (long)(from * Hour), midnight + (long)(to * Hour)),
            ]);
            Assert.Equal(
                expected,
                string.Concat(
                    plan.Select(entry =>
                        $"{(entry.Timestamp - midnight) / (double)Hour} {(entry.Sound ? "loud" : "silent")}"
                    )
                )
            );
        }
    }

    [Fact]
    public void Daily_limits_count_todays_deliveries_and_favour_low_priorities()
    {
        var now = Midnight + 10 * Hour;
        var planner = new NotificationPlanner(
            now,
            0,
            [new("a", now - Hour, Shown: true), new("a", now - 24 * Hour, Shown: true)]
        );
        (string ID, int Hours)[] offers =
        [
            ("a", 1),
            ("a", 2),
            ("a", 3),
            ("same", 1),
            ("b", 4),
            ("c", 5),
            ("d", 6),
            ("a", 25),
        ];

        var plan = planner.Plan(
            offers
                .Select((offer, i) => Offer(offer.ID, now + offer.Hours * Hour, now + 30 * Hour) with { Priority = i })
                .Reverse()
        );

        Assert.Equal(["a 1", "a 2", "b 4", "c 5", "a 25"], plan.Select(entry => $"{entry.ID} {entry.Interval / Hour}"));
    }

    [Fact]
    public void A_notification_falls_due_while_the_window_is_minimized_although_another_producer_throws()
    {
        using var game = new Installation(project => project.Bind<WindowNotificationCenter>());
        game.Device.Clock.UtcNow = new(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc);
        var host = game.Start().Host;
        var center = host.Get<WindowNotificationCenter>();
        host.Get<ThrowingProducer>().IsBroken = true;
        host.Get<ScriptedProducer>().Offers.Add(Offer("lives", TimeMachine.NowUnixSeconds() + 30, long.MaxValue));
        host.Expect("ThrowingProducer");

        // Spending a life has the plan rebuilt after three seconds.
        host.Get<ItemManager>().Apply(new(TransactionType.Game, new ConsumablePack(GameItems.Lives, -1), "test"));
        host.Step(200);
        host.Press(Key.F1);
        host.Control("Notification", "Inspect").Execute(null);
        host.Step();
        Assert.Matches(@"ID:\slives\s\|.*12:02", string.Join('\n', host.FindAll<Label>().Select(label => label.Words)));

        center.SetMinimized(true);
        host.Loop.Raise(ApplicationEvent.Pause);
        for (var minute = 0; minute < 3; minute++)
        {
            Assert.Null(center.TakeDue());
            game.Wait(TimeSpan.FromMinutes(1));
            host.Step();
        }
        Assert.Equal("OK", center.TakeDue()?.Title);

        center.SetMinimized(false);
        host.Loop.Raise(ApplicationEvent.Resume);
        Assert.Equal("lives", Assert.Single(host.Events("notification_app_open"))["notification_name"]);
        Assert.Equal(1, host.Get<NotificationManager>().Profile.Counters["lives"]);
    }

    [Fact]
    public void A_refused_permission_is_asked_for_once_and_leaves_the_plan_empty()
    {
        var center = new RefusingCenter();
        using var game = new Installation(project => project.Bind(center));
        Assert.Equal(
            ["notification_popup_show", "notification_disallow"],
            game.Start().Host.EventNames("notification_")
        );

        var host = game.Launch().Host;
        host.Get<ScriptedProducer>().Offers.Add(Offer("a", TimeMachine.NowUnixSeconds(), long.MaxValue));
        game.Player.WaitForStart();
        Assert.Empty(host.EventNames("notification_"));
        Assert.Empty(center.Sent);

        host.Control("Notification", "Schedule All").Execute(null);
        Assert.Contains(center.Sent, sent => sent.ID == "a");
    }

    static Notification Offer(string id, long from, long to) =>
        new()
        {
            ID = id,
            Schedule = new(from, to),
            Title = "button.ok",
            Text = "button.ok",
        };

    sealed class ThrowingProducer : INotificationProducer
    {
        public bool IsBroken { get; set; }
        public IReadOnlyList<string> NotificationKeys => [];

        public IReadOnlyList<Notification> ProduceNotification() =>
            IsBroken ? throw new InvalidOperationException() : [];

        public IReadOnlyList<Notification> ProduceNotification(string debugKey) => [];
    }

    sealed class ScriptedProducer : INotificationProducer
    {
        public List<Notification> Offers { get; } = [];
        public IReadOnlyList<string> NotificationKeys => Offers.ConvertAll(offer => offer.ID);

        public IReadOnlyList<Notification> ProduceNotification() => Offers;

        public IReadOnlyList<Notification> ProduceNotification(string debugKey) =>
            Offers.FindAll(offer => offer.ID == debugKey);
    }

    sealed class RefusingCenter : INotificationCenter
    {
        public event Action<string?>? Opened
        {
            add { }
            remove { }
        }

        public List<LocalNotification> Sent { get; } = [];
        public NotificationPermission Permission => NotificationPermission.Denied;

        public Task<bool> RequestPermission() => Task.FromResult(false);

        public void Send(LocalNotification notification) => Sent.Add(notification);

        public void CancelScheduled() => Sent.Clear();
    }
}
