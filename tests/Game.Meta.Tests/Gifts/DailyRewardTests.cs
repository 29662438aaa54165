using Game.Adverts;
using Game.Items;
using Game.Meta.DailyRewards;
using Game.Meta.MailBox;
using Xunit;

namespace Game.Meta.Tests.Gifts;

public sealed class DailyRewardTests
{
    [Fact]
    public void The_window_opens_once_a_day_and_both_pools_move_on_after_their_cooldowns()
    {
        using var player = Player.AtHome(13, project => QuietGifts.Lift(project, QuietGifts.Kinds.DailyReward));
        var (host, before) = (player.Host, player.CountOf(GameItems.Coins));
        host.WaitFor<DailyRewardWindow>();

        host.Press(Key.Enter);
        host.Press(Key.Enter);
        for (var step = 0; step < 5; step++)
        {
            host.Click(host.Find<AdvertPlacementView>());
            host.Click("ads.card.collect");
            host.Step(120);
        }
        host.Press(Key.Escape);
        player.GoHome();
        host.Step(90);

        var gifts = player.Get<DailyRewardManager>();
        Assert.Equal(20 + 140, player.CountOf(GameItems.Coins) - before);
        Assert.Equal(0, gifts.CalculateAvailableRewardsAmount());
        Assert.Single(host.Events("daily_reward_show"));
        Assert.Equal(2, host.Get<DailyRewardNotificationProducer>().ProduceNotification().Count);

        host.Clock.UtcNow += TimeSpan.FromDays(1);
        Assert.Equal(6, gifts.CalculateAvailableRewardsAmount());
        player.GoHome();
        host.WaitFor<DailyRewardWindow>();
        Assert.Equal(
            (1, 1, 0),
            (gifts.Profile.LastFreeReward, gifts.Profile.LastChainReward, gifts.Profile.ChainRewardActiveIndex)
        );
    }

    [Fact]
    public void A_chain_that_begins_while_the_window_is_open_appears_there()
    {
        using var player = Player.AtHome(13);
        var (host, gifts) = (player.Host, player.Get<DailyRewardManager>());
        gifts.Profile.ChainRewardActiveIndex = gifts.GetChainRewards().Rewards.Count;
        gifts.Profile.ChainRewardTimestamp = TimeMachine.NowUnixSeconds() + 600;
        gifts.ShowWindow(isAuto: false);
        host.WaitFor<DailyRewardWindow>();
        Assert.Empty(host.FindAll<AdvertPlacementView>());

        host.Clock.UtcNow += TimeSpan.FromMinutes(10);

        host.Until(() => host.FindAll<AdvertPlacementView>().Count == 1);
    }

    [Fact]
    public void Indices_from_a_longer_pool_wrap_and_a_kill_pays_a_gift_once()
    {
        using var game = new Installation();
        game.Start().SkipTo(13);
        game.Player.GoHome();
        var profile = game.Player.Get<DailyRewardManager>().Profile;
        profile.LastFreeReward = 7;
        profile.LastChainReward = 8;
        var before = game.Player.CountOf(GameItems.Coins);
        game.Host.Step(60);
        game.Host.Click(game.Host.Find<DailyRewardWidget>());
        game.Host.WaitFor<DailyRewardWindow>();

        var states = game.RecordWrites(() =>
        {
            game.Host.Press(Key.Enter);
            game.Host.Step(60);
        });

        Assert.NotEmpty(states);
        foreach (var files in states)
        {
            game.Files = files;
            game.Start().Host.Step(60);
            var isTaken = game.Player.Get<DailyRewardManager>().IsFreeRewardCollected();
            Assert.Equal(isTaken ? 30 : 0, game.Player.CountOf(GameItems.Coins) - before);
        }
    }

    [Fact]
    public void An_empty_pool_switches_only_this_feature_off()
    {
        using var content = new ChangedContent("DailyRewardConfig.json", """{"FreeRewardsPool": []}""");
        using var player = Player.Launch(device: content.Device);
        player.Host.Expect("FreeRewardsPool is empty");
        player.WaitForStart();
        player.SkipTo(13);
        player.GoHome();
        player.Host.Step(60);

        Assert.Empty(player.Host.FindAll<DailyRewardWidget>());
        Assert.Single(player.Host.FindAll<MailBoxButton>());
    }
}
