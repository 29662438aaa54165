using Engine.Graphics;
using Game.Identity;
using Game.Items;
using Game.Meta.Identity;
using Game.Settings;
using Xunit;

namespace Game.Meta.Tests.Identity;

public class PlayerTests
{
    [Theory]
    [InlineData("Bad", "")]
    [InlineData("my-bad", "my-")]
    [InlineData("badass", "badass")]
    [InlineData("b.a.d", "")]
    [InlineData("bad1", "1")]
    [InlineData("b1ad", "b1ad")]
    public void The_censor_removes_whole_words(string name, string expected) =>
        Assert.Equal(expected, new NicknameCensor("worse\r\nbad\n").RemoveCensor(name));

    [Theory]
    [InlineData(23, 0)]
    [InlineData(24, 1)]
    public void The_button_that_asks_for_a_name_comes_with_the_first_league(int level, int buttons)
    {
        using var player = Player.AtHome(level);
        Assert.Equal(buttons, player.Host.FindAll<PlayerButton>().Count);
    }

    [Fact]
    public void A_name_a_frame_and_a_won_avatar_are_chosen_by_mouse_and_survive_a_restart()
    {
        using var game = StartAtHome();
        var host = game.Host;
        host.Get<ItemManager>()
            .Apply(new(TransactionType.Free, new PermanentPack(PlayerItems.Dragon, PlayerManager.NewStatus), "test"));
        Assert.True(host.Find<PlayerButton>().IsMarked);
        host.Click(host.Find<PlayerButton>());
        host.Step(60);
        host.Type("Shit");
        host.Press(Key.Enter);
        host.Step(30);
        Assert.False(host.Get<PlayerManager>().NicknameSet);
        host.Press(Key.SelectAll);
        host.Type("A!da 123456789012345");
        host.Click("button.ok");
        host.Step(60);

        foreach (
            var (name, notice) in new[] { ("", "profile.alert.no.characters"), ("shit1", "profile.alert.invalid.name") }
        )
        {
            Rename(name);
            host.Press(Key.Enter);
            host.Until(() => host.FindAll<Label>().Exists(label => label.Key == notice));
        }
        Rename(host.Get<PlayerManager>().Nickname);
        host.Until(() => host.FindAll<TextNotice>().Count == 0);

        host.Click(host.Find<PlayerItemView>(view => view.Model.Reference == PlayerItems.Dragon.Reference));
        host.Click("profile.tab.frame");
        host.Step(10);
        var frame = host.FindAll<PlayerItemView>().First(view => !view.Model.IsSelected);
        var chosenFrame = frame.Model.Reference;
        host.Click(frame);
        host.Click("profile.save");
        host.Press(Key.Escape);
        host.Step(30);
        Assert.False(host.Find<PlayerButton>().IsMarked);

        var player = game.Start().Host.Get<PlayerManager>();
        Assert.Equal(
            ("Ada123456789012", PlayerItems.Dragon.Reference, chosenFrame, false),
            (player.Nickname, player.Avatar, player.Frame, player.HasNew)
        );

        void Rename(string name)
        {
            host.Click(host.Find<SquareButton>(button => button.Sign == Sign.Pencil));
            host.Press(Key.SelectAll);
            host.Press(Key.Backspace);
            host.Type(name);
        }
    }

    [Fact]
    public void A_save_of_an_earlier_build_gets_an_identity_and_keeps_its_level_coins_and_theme()
    {
        using var game = StartAtHome();
        var settings = game.Host.Get<ISettings>();
        settings.Set("Theme.IsDark", 1);
        game.Host.Get<ItemManager>().Apply(new(TransactionType.Free, new ConsumablePack(GameItems.Coins, 7), "test"));
        var coins = game.Host.Get<ItemManager>().CountOf(GameItems.Coins);
        game.Damage(Profile.FILE_NAME, "PlayerProfile", "UnknownProfile");
        var host = game.Start().Host;
        var player = host.Get<PlayerManager>();
        Assert.Equal(PlayerManager.GenerateLegacyDefaultNickname(host.Get<IProfileManager>().UserID), player.Nickname);
        Assert.NotNull(player.Avatar);
        Assert.Equal(23, game.Player.Progression.GlobalLevelID);
        Assert.Equal(coins, host.Get<ItemManager>().CountOf(GameItems.Coins));
        Assert.True(host.Get<IUIThemeManager>().IsDark);

        host.Get<IUIThemeManager>().Toggle();
        Assert.False(game.Start().Host.Canvas.Theme.IsDark);
    }

    [Fact]
    public void Deleting_the_progress_asks_first_and_leaves_nothing_behind()
    {
        using var game = StartAtHome();
        game.Device.Platform.IsNetworkReachable = false;
        game.Host.Click(game.Host.Find<SettingsButton>());
        game.Host.Click("settings.deleteprogress");
        game.Host.Click("deleteprogress.close.btn");
        game.Host.Step(30);
        Assert.False(game.Device.Platform.HasQuit);

        game.Host.Click("settings.deleteprogress");
        game.Host.Click("deleteprogress.delete.btn");
        game.Host.Until(() => game.Device.Platform.HasQuit);
        Assert.Equal(0, game.Start().Progression.GlobalLevelID);
    }

    static Installation StartAtHome()
    {
        var game = new Installation();
        game.Start().SkipTo(24);
        game.Player.GoHome();
        game.Host.Step(60);
        return game;
    }
}
