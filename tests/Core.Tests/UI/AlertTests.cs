using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class AlertTests : IDisposable
{
    readonly UIFixture _ui = new();

    HeadlessHost Host => _ui.Host;

    public void Dispose() => _ui.Dispose();

    [Theory]
    [InlineData("again", true, AlertResult.Success)]
    [InlineData("later", true, AlertResult.Failure)]
    [InlineData("Escape", true, AlertResult.Cancel)]
    [InlineData("veil", true, AlertResult.Cancel)]
    [InlineData("Escape", false, null)]
    [InlineData("veil", false, null)]
    [InlineData("later", false, null)]
    [InlineData("again", false, AlertResult.Success)]
    public void An_alert_reports_how_it_was_answered(string answer, bool canDismiss, AlertResult? result)
    {
        var alert = new AlertWindowModel("nointernet.header", "nointernet.text", new NoConnectionAlertIcon())
        {
            Confirm = "again",
            Decline = "later",
            CanDismiss = canDismiss,
        };
        var asked = _ui.Open(alert);
        Assert.NotNull(Host.Find<NoConnectionIcon>());
        Assert.Equal(canDismiss ? 1 : 0, Host.FindAll<CloseCross>().Count);
        Host.Step(60);

        if (answer == "Escape")
            Host.Press(Key.Escape);
        else if (answer == "veil")
            Host.Click(new System.Numerics.Vector2(500, 50));
        else
            Host.Click(answer);
        Host.Step(60);

        Assert.Equal(result != null, asked.IsCompletedSuccessfully);
        Assert.Equal(result ?? AlertResult.Cancel, alert.Result);
    }

    [Fact]
    public void A_prompt_accepts_only_valid_text()
    {
        var prompt = new ConfirmWindowModel("name") { Validator = name => name.Length >= 3, InitialValue = "Al" };
        var asked = _ui.Open(prompt);
        Host.Press(Key.Enter);
        Host.Click("button.ok");
        Host.Step(60);
        Assert.False(asked.IsCompleted);

        Host.Click(Host.Find<TextField>());
        Host.Type(" ");
        Host.Type("da ");
        Assert.Equal("Al da", prompt.Value);
        Host.Press(Key.Enter);
        Host.Until(asked);
        Assert.Equal(AlertResult.Success, prompt.Result);
    }

    [Theory]
    [InlineData("player gives up")]
    [InlineData("work is done")]
    [InlineData("work is done at once")]
    public void A_timeout_screen_can_be_closed_only_after_its_timeout(string end)
    {
        var model = new TimeoutScreenModel(2) { AwaitText = "wait", AbortText = "abort" };
        ITimeoutLifecycle wait = model;
        var shown = _ui.Windows.Ask(model);
        Host.Step(2);
        if (end == "work is done at once")
            wait.Dispose();
        Host.Until(() => model.ShowCompletion.Succeeded);
        if (end != "work is done at once")
        {
            Host.Loop.TimeScale = 0; // The timeout runs in unscaled time.
            Host.Step(100);
            Host.Press(Key.Escape);
            Host.Step(10);
            Assert.False(model.HideInitiation.IsDone);

            Host.Step(20);
            if (end == "player gives up")
                Host.Press(Key.Escape);
            else
                wait.Dispose();
        }
        Host.Until(shown);
        Assert.Equal(end == "player gives up", wait.CancellationToken.IsCancellationRequested);
        wait.Dispose();
    }

    [Fact]
    public void Only_ShowNext_replaces_a_visible_notice()
    {
        var notices = Host.Get<NoticeController>();
        var first = notices.Show(new TextNoticeModel("first"));
        var dropped = notices.Show(new TextNoticeModel("dropped"));
        Host.Step(30);
        Assert.True(dropped.IsDestroyed);
        Assert.Equal("first", Host.Find<Label>().Key);

        var next = notices.ShowNext(new TextNoticeModel("next"));
        Host.Until(next);
        Assert.True(first.HideCompletion.Succeeded);
        Host.Step(30);
        Assert.Equal("next", Host.Find<Label>().Key);
        Assert.False(Host.Loop.Input.IsBlocked);
        Host.Until(() => next.Result.HideCompletion.Succeeded);

        Host.Expect("NoSuchNotice");
        notices.Show(new TextNoticeModel("nobody can show it", template: "NoSuchNotice"));
        Assert.False(notices.Show(new TextNoticeModel("after that")).IsDestroyed);
    }

    [Fact]
    public void A_notice_is_visible_above_an_alert()
    {
        _ui.Open(new AlertWindowModel("title", "text"));
        Host.Step(60);
        var alert = Middle();

        Host.Get<NoticeController>().Show(new TextNoticeModel("notice"));
        Host.Step(100);
        Assert.NotEqual(alert, Middle());

        Color[] Middle() => Host.Pixels(270, 480)[(240 * 270 + 100)..(240 * 270 + 170)];
    }

    [Fact]
    public void A_tutorial_lock_allows_only_its_targets_and_shows_the_reason()
    {
        var locker = Host.Get<UITutorialLocker>();
        Assert.False(locker.Check("shop"));
        locker.AddLock("tap the tray", "tray");
        Assert.False(locker.Check("tray"));
        Assert.True(locker.Check("shop"));
        Host.Step(30);
        Assert.Equal("tap the tray", Host.Find<Label>().Key);
        locker.RemoveLock("tap the tray", "tray");
        Assert.False(locker.Check("shop"));
    }
}
