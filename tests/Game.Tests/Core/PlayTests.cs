using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Progression;
using Kernel.Moves;
using Kernel.View;
using Xunit;

namespace Game.Tests.Core;

public sealed class PlayTests
{
    /// <summary>The first level that can be lost by a jam.</summary>
    const int Losable = 4;

    [Fact]
    public void From_the_start_levels_are_won_by_mouse_until_one_is_lost_in_a_jam_and_comes_again()
    {
        using var player = new Player();
        for (var number = 1; number < Losable; number++)
        {
            Assert.Contains(player.Host.FindAll<Label>(), label => label.Words == $"Level {number}");
            player.Win();
            player.PassWinScreens();
            Assert.Equal((number, number), (player.Progression.GlobalLevelID, player.Progression.WinStreak));
            player.WaitForLevel();
        }

        var lost = player.Level.LevelInfo;
        player.Jam();
        player.WaitForWindow();
        Assert.DoesNotContain(player.Level.Conveyor.Slots, static slot => slot.IsEmpty);
        player.GiveUpAndRetry();
        player.WaitForLevel();
        Assert.Equal((lost, 1), (player.Level.LevelInfo, player.Level.Attempt));
        Assert.Equal(
            (Losable - 1, 0, 1),
            (player.Progression.GlobalLevelID, player.Progression.WinStreak, player.Progression.LoseStreak)
        );
    }

    [Fact]
    public void Without_a_loading_screen_the_next_level_comes_up_before_it_begins()
    {
        using var player = new Player();
        var last = player.Host.Find<LevelScene>();
        var seen = new List<float>();
        var request = new CoreStateParams(new GameParams(1, GameParams.SEAMLESS_TRANSITION_SOURCE));
        player.Host.Get<IGameStateGateway>().EnterCore(request, GameplayEntryOptions.SeamlessTransition).Forget();
        player.Host.Until(() =>
        {
            seen.AddRange(
                player.Host.FindAll<LevelScene>().Where(scene => scene != last).Select(scene => scene.View.Alpha)
            );
            return !player.Host.Get<IGameStateManager>().IsSwitching;
        });
        Assert.Equal((0, 1), (seen[0], seen[^1]));
        Assert.Equal(seen.Order(), seen);

        player.WaitForLevel();
        player.Win();
    }

    [Fact]
    public void A_hard_level_is_announced_before_its_containers_appear()
    {
        using var player = new Player();
        player.Host.Get<IProfileManager>().Get<ProgressionProfile>().LevelActiveID = 9;
        player
            .Host.Get<IGameStateGateway>()
            .EnterGameplay(new CoreStateParams(new GameParams(player.Progression.ActiveLevelID, "meta")), default)
            .Forget();
        player.Host.Until(() => player.Host.FindAll<Label>().Exists(label => label.Key == "level.hard.name"));
        Assert.Equal(0, Visible());
        player.WaitForLevel();
        Assert.Equal(player.Level.AllContainers.Count, Visible());
        Assert.Empty(player.Host.FindAll<WindowFrame>());

        int Visible() =>
            player.Host.FindAll<ContainerView>().Count(view => view.Root is { IsActive: true, Scale.X: > 0 });
    }

    [Fact]
    public void An_idle_level_does_not_allocate()
    {
        using var player = new Player();
        player.Host.Step(60);
        Assert.Equal(0, Allocations.Of(() => player.Host.Step(600)));
    }

    [Fact]
    public void Of_all_levels_only_the_one_in_play_stays_in_memory()
    {
        using var tour = new Tour();
        var levels = Enumerable.Range(Tour.First, 8).Select(tour.Visit).ToList();
        Tour.HeapSize();
        Assert.Single(levels, static level => level.IsAlive);
    }

    [Fact]
    public void Hovering_raises_the_blocks_that_a_click_would_extract()
    {
        using var player = new Player();
        var cell = player.Level.AllContainers[0].Slots[0];
        var group = ((ExtractContainerModel)cell.Extract(default)).Blocks;
        Assert.True(group.Count > 1);

        player.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, player.PlaceOf(cell)));
        player.Host.Step(10);
        Assert.Equal(group.Select(block => block.ID).Order(), Raised());
        player.Host.Loop.Input.Post(new PointerEvent(PointerKind.Move, new(540, 20)));
        player.Host.Step(10);
        Assert.Empty(Raised());

        IEnumerable<int> Raised() =>
            player.Host.FindAll<BlockColorView>().Where(view => view.Raise > 0).Select(view => view.ModelID).Order();
    }
}
