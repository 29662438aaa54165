/*
 * Plays specially built levels in the full game, where the window, sound and error handling around
 * a mechanic can be seen. WithLevel puts a level into changed content, whose device must be passed
 * to the player so that the game loads it. The content is declared before the player and is
 * therefore disposed after it.
 */
using System.Numerics;
using Engine.Graphics;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Tests.Level;
using Kernel.Tests.Mechanics;
using Kernel.View;
using Xunit;

namespace Game.Tests.Mechanics;

public sealed class FieldMechanicsInGameTests
{
    /// <summary>
    /// The replaced file and the level the player starts from must have the same number.
    /// </summary>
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

        // The type test binds tighter than ==, so true clicks the first cell with a bomb and false
        // the first one without.
        player.Click(cells.First(cell => cell.Block is BombColorModel == isOnConveyor));
        player.Host.Until(() => alert.IsAlert);
        player.WaitForWindow();
        Assert.Contains(player.Host.FindAll<Label>(), label => label.Key == "core.lose.title.bomb");
        // The alert must end once the lose window is open.
        Assert.False(alert.IsAlert);
        player.Host.Click("core.lose.free");
        // The revive takes some frames to unlock the field, and Win needs one that accepts input.
        player.Host.Until(() => player.Level.Locked == LockedValue.None && !player.Level.IsBlockedUserInput);

        player.Win();
    }

    [Theory]
    [InlineData("bomb", "has no lifetime")]
    [InlineData("tower", "shares its cell with another slot")]
    public void A_broken_record_is_logged_and_the_game_goes_on(string name, string problem)
    {
        var level = FieldLevels.Create(name);
        // ForEach does nothing on an empty list, so the same two lines can break either kind of
        // level.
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
        // The player starts in level 1, so the broken level is the one that its win leads into.
        using var content = WithLevel(level, number: 2);
        using var player = new Player(device: content.Device);
        player.Host.Expect("has no lifetime");

        player.Win();
        player.WaitForWindow();

        Assert.Contains(player.Host.FindAll<Label>(), label => label.Key == "level.broken.text");
        player.Host.Click("button.ok");
        player.WaitForHome();
    }

    [Fact]
    public void A_linked_lid_is_heard_only_while_no_window_covers_it()
    {
        var level = new TestLevel();
        var (lid, antenna) = (level.Container("0:1 0:0"), level.Container("1:0 1:1"));
        // Moves the antenna's container 5 units along X, away from the lid.
        antenna.Position += new Vector3(5, 0, 0);
        level.Lid(lid, antenna);
        using var content = WithLevel(level.Data);
        using var player = Player.AtHome(Number, device: content.Device);
        player.WaitForLevel();
        var mixer = player.Host.Get<Mixer>();
        player.Host.Until(() => mixer.PlayingCount == 1); // Only the music.
        // The second sound is the lid's. Waiting for exactly one before it makes sure that the
        // music alone wasn't counted as two.
        player.Host.Until(() => mixer.PlayingCount == 2);

        player.Host.Press(Key.Escape);
        player.WaitForWindow();
        player.Host.Until(() => mixer.PlayingCount == 1);

        // The timeout is the success here: the lid must stay silent for the whole wait while the
        // window is open.
        Assert.Throws<TimeoutException>(() => player.Host.Until(() => mixer.PlayingCount > 1));
    }

    /// <summary>
    /// Pads the number to three digits, so 4 replaces "004.json" in the levels folder.
    /// </summary>
    static ChangedContent WithLevel(LevelData level, int number = Number) =>
        new($"{number:000}.json", level.ToText(), "levels");
}
