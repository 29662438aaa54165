using Engine.Graphics;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Tests.Mechanics;
using Kernel.View;
using Xunit;

namespace Game.Tests.Mechanics;

public sealed class FieldMechanicsInGameTests
{
    const int Number = 4;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_level_lost_to_a_bomb_can_be_won_after_a_revive(bool isOnConveyor)
    {
        var level = FieldLevels.Create("bomb");
        level.BombColors[0].Lifetime = 11;
        using var content = WithLevel(level);
        using var player = Player.AtHome(Number, device: content.Device);
        player.WaitForLevel();
        var alert = player.Host.Find<RedFrameAlert>();
        var cells = player.Level.AllContainers.SelectMany(container => container.Slots);

        player.Click(cells.First(cell => cell.Block is BombColorModel == isOnConveyor));
        player.Host.Until(() => alert.IsAlert);
        player.WaitForWindow();
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Key == "core.lose.title.bomb");
        Assert.False(alert.IsAlert);
        player.Host.Click("core.lose.free");
        player.Host.Until(() => player.Level.Locked == LockedValue.None && !player.Level.IsBlockedUserInput);

        player.Win();
    }

    [Theory]
    [InlineData("bomb", "has no lifetime")]
    [InlineData("tower", "shares its cell with another slot")]
    public void A_broken_record_is_logged_and_the_game_goes_on(string name, string problem)
    {
        var level = FieldLevels.Create(name);
        level.BombColors.ForEach(bomb => bomb.Lifetime = 0);
        level.TowerSlots.ForEach(slot => slot.Coord = default);
        using var content = WithLevel(level);
        using var player = Player.AtHome(Number, device: content.Device);
        player.Host.Expect(problem);

        player.WaitForLevel();
        player.WaitForWindow();
        player.Host.Click("button.ok");

        player.WaitForHome();
    }

    [Fact]
    public void A_broken_level_that_follows_a_win_without_a_screen_is_reported_once()
    {
        var level = FieldLevels.Create("bomb");
        level.BombColors[0].Lifetime = 0;
        using var content = WithLevel(level, number: 2);
        using var player = new Player(device: content.Device);
        player.Host.Expect("has no lifetime");

        player.Win();
        player.WaitForWindow();

        Assert.Contains(player.Host.FindAll<Label>(), label => label.Key == "level.broken.text");
        player.Host.Click("button.ok");
        player.WaitForHome();
    }

    static ChangedContent WithLevel(LevelData level, int number = Number) =>
        new($"{number:000}.json", level.ToText(), "levels");
}
