using Engine.Testing;
using Game.Core.UI;
using Game.Items;
using Game.Meta.Gifts;
using Game.Meta.RewardBox;
using Game.Tutorials.UI;
using Xunit;

namespace Game.Meta.Tests.Gifts;

public sealed class RewardBoxTests
{
    const int FirstLevelWithBox = 64;
    const string Coins =
        """{"__type": "ConsumablePack", "Reference": "bae6fed5b9d24cd1bf8207ca633cbe8e", "Amount": 70}""";

    [Fact]
    public void A_cleared_box_teaches_its_button_and_goes_on_from_its_widget()
    {
        using var player = Enter();
        var (host, box) = (player.Host, player.Get<RewardBoxManager>());
        host.ClearRewardBox();
        host.WaitFor<RewardBoxChainScreen>();
        host.Until(() => host.FindAll<TutorialVeil>().Count == 1);

        Watch(host);
        host.Press(Key.Escape);
        host.Step(60);
        host.Click(host.Find<RewardBoxWidget>());
        host.WaitFor<RewardBoxChainScreen>();
        Assert.Equal(
            [GiftState.Claimed, GiftState.Available, GiftState.Locked],
            host.FindAll<RewardBoxPackItemView>().Select(slot => slot.State)
        );
        Assert.Empty(host.FindAll<TutorialVeil>());
        Watch(host);
        Watch(host);

        Assert.Equal(3, host.Events("rewardbox_watch_success").Count);
        Assert.False(box.IsActiveWidget);
        Assert.Empty(host.FindAll<RewardBoxChainScreen>());
        player.EnterLevel();
        Assert.False(player.Get<RewardBoxManager>().IsInitialized);
        host.Clock.UtcNow += TimeSpan.FromMinutes(30);
        player.EnterLevel();
        Assert.True(player.Get<RewardBoxManager>().IsInitialized);
    }

    [Fact]
    public void A_hint_in_a_tall_window_hides_the_widget_that_it_would_cut_off()
    {
        using var player = Enter();
        var host = player.Host;
        host.Resize(720, 1280);
        host.ClearRewardBox();
        host.WaitFor<RewardBoxChainScreen>();
        Watch(host);
        host.Press(Key.Escape);
        host.Step(60);
        var widget = host.Find<RewardBoxWidget>();
        Assert.Equal(1, AlphaOf(widget));

        var notice = new TutorialNoticeModel("rewardbox.ends", [], TutorialNoticePlace.Bottom) { KeepsBoard = true };
        player.Get<TutorialNoticeController>().ShowNext(notice).Forget();
        host.Until(() => AlphaOf(widget) == 0);
        notice.Hide();
        host.Until(() => AlphaOf(widget) == 1);
    }

    [Fact]
    public void A_single_pack_is_paid_before_its_window_has_closed()
    {
        using var content = new ChangedContent("RewardBoxRemoteConfig.json", $$"""{"Reward": [{{Coins}}]}""");
        using var player = Enter(device: content.Device);
        var before = player.CountOf(GameItems.Coins);
        player.Get<RewardBoxManager>().OpenRewardScreen().Forget();

        player.Host.Click("gift.claim");
        player.Host.Click("ads.card.collect");
        player.Host.Until(() => player.CountOf(GameItems.Coins) == before + 70);

        Assert.Single(player.Host.FindAll<RewardBoxScreen>());
        player.GoHome();
        Assert.Equal(before + 70, player.CountOf(GameItems.Coins));
    }

    [Fact]
    public void A_ticket_from_the_box_wins_the_level_and_finishes_the_box()
    {
        var ticket = Coins
            .Replace("bae6fed5b9d24cd1bf8207ca633cbe8e", "9c1e5b7a40d24f6c8a3e2d915b7f60c4")
            .Replace("70", "1");
        using var content = new ChangedContent(
            "RewardBoxRemoteConfig.json",
            $$"""{"_chainMode": true, "Reward": [{{ticket}}, {{Coins}}, {{Coins}}]}"""
        );
        using var player = Enter(device: content.Device);
        var opened = player.Get<RewardBoxManager>().OpenRewardScreen();

        Watch(player.Host);
        player.Host.WaitFor<WinScreen>();
        player.Host.Until(opened);

        Assert.False(player.Get<RewardBoxManager>().IsActiveWidget);
    }

    [Fact]
    public void Closing_an_unfinished_box_shows_the_interstitial_where_those_are_switched_on()
    {
        using var calendar = SampleAdverts.CreateCalendar();
        using var player = Enter(calendar.Install);
        player.Host.Clock.UtcNow += TimeSpan.FromMinutes(10);
        player.Get<RewardBoxManager>().Profile.AdWatched = true;
        var opened = player.Get<RewardBoxManager>().OpenRewardScreen();
        player.Host.WaitFor<RewardBoxChainScreen>();

        player.Host.Press(Key.Escape);
        player.Host.Click("ads.card.continue", frames: 1500);
        player.Host.Until(opened);

        Assert.True(player.Get<RewardBoxManager>().IsActiveWidget);
    }

    [Theory]
    [InlineData(9, 3, -1, new[] { 0, 3, 6 }, 3)]
    [InlineData(9, 0, 2, new[] { 6, 3, 0 }, 3)]
    [InlineData(9, 2, 2, new[] { 0, 3 }, 3)]
    [InlineData(5, 4, 0, new[] { 0, 1, 2 }, 1)]
    [InlineData(2, 3, 0, new[] { 0, 0, 0 }, 2)]
    public void Each_slot_draws_from_its_tier(int packs, int slots, int tutorialSlot, int[] firsts, int width)
    {
        var config = new RewardBoxRemoteConfig
        {
            ChainMode = true,
            Slots = slots,
            TutorialRewardSlot = tutorialSlot,
            Reward = [.. Enumerable.Range(0, packs).Select(index => new ConsumablePack(GameItems.Coins, index))],
        };
        var random = new Random(1);

        var boxes = Enumerable.Range(0, 50).Select(_ => config.GetPacks(random, isTutorialFirstShow: true)!).ToList();

        Assert.Equal(firsts.Length, boxes[0].Count);
        Assert.All(firsts, (first, slot) =>
            Assert.Equal(
                Enumerable.Range(first, width),
                boxes.Select(box => ((ConsumablePack)box[slot]).Amount).Distinct().Order()
            )
        );
    }

    [Theory]
    [InlineData(7, 2, 5, true)]
    [InlineData(6, 2, 5, false)]
    [InlineData(3, 3, 5, true)]
    [InlineData(7, 2, 0, false)]
    public void The_tutorial_returns_after_some_boxes(int boxes, int shownAt, int repeat, bool isNeeded) =>
        Assert.Equal(
            isNeeded,
            new RewardBoxProfile { MechanicLevels = boxes, TutorialMechanicLevels = shownAt }.NeedTutorial(repeat)
        );

    static Player Enter(Action<DependencyContainer>? more = null, TestDevice? device = null)
    {
        var player = new Player(
            project =>
            {
                QuietGifts.Lift(project, QuietGifts.Kinds.RewardBox);
                more?.Invoke(project);
            },
            device
        );
        player.SkipTo(FirstLevelWithBox);
        player.EnterLevel();
        player.Host.Step(120);
        return player;
    }

    static float AlphaOf(Element element) =>
        element.Object.Parent?.Get<Element>() is { } parent ? element.Alpha * AlphaOf(parent) : element.Alpha;

    static void Watch(HeadlessHost host)
    {
        host.Click("gift.claim");
        host.Click("ads.card.collect");
        host.Step(120);
    }
}
