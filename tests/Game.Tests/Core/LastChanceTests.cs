using Engine.Graphics;
using Game.Boosters.UI;
using Game.Core.UI;
using Kernel.Level;
using Kernel.View;
using Xunit;

namespace Game.Tests.Core;

public sealed class LastChanceTests : IDisposable
{
    readonly Player _player = new();

    [Fact]
    public void The_time_runs_out_but_begins_anew_after_a_pause()
    {
        var chance = Offer(seconds: 2);
        _player.Host.Step(90);
        _player.Host.Press(Key.Escape);
        _player.WaitForWindow();
        _player.Host.Click("core.settings.resume");
        _player.Host.Until(() => _player.Host.FindAll<WindowFrame>().Count == 0);
        _player.Host.Step(90);
        Assert.False(chance.CompletionSource.Task.IsCompleted);

        _player.Host.Step(40);
        Assert.True(chance.CompletionSource.Task is { IsCompleted: true, Result: true });
        _player.Host.Until(() => _player.Host.FindAll<Tooltip>().Count == 0);
    }

    [Fact]
    public void No_time_at_all_runs_out_at_once()
    {
        var chance = Offer(seconds: 0);
        _player.Host.Until(() => chance.CompletionSource.Task.IsCompleted);
        Assert.True(chance.CompletionSource.Task.Result);
    }

    [Fact]
    public void A_stopped_timer_never_expires()
    {
        var chance = Offer(seconds: 1);
        chance.StopTimer();
        _player.Host.Step(120);
        Assert.False(chance.CompletionSource.Task.IsCompleted);
        Assert.Single(_player.Host.FindAll<Tooltip>());
        Assert.Null(_player.Host.Find<Tooltip>().Object.Find<NumberLabel>());
    }

    [Theory]
    [InlineData(4, "core.lose.noslots.notrick")]
    [InlineData(7, "core.lose.noslots")]
    public void A_full_conveyor_names_a_way_out_as_soon_as_there_is_one(int level, string text)
    {
        using var player = Player.InLevel(level);
        player.Level.ChangeLockedState(LockedValue.LoseHard, withNotifier: true);
        player.WaitFor(text);
    }

    /// <summary>The player wants to see what went wrong, and to press a booster.</summary>
    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1100, 1000)]
    public void In_a_narrow_window_it_covers_neither_the_board_nor_boosters(int width, int height)
    {
        using var player = Player.InLevel(14);
        var host = player.Host;
        host.Resize(1366, 768);
        player.Level.ChangeLockedState(LockedValue.LoseHard, withNotifier: true);
        host.Until(() => host.FindAll<LastChanceTooltipContent>().Count == 1);
        host.Step(60);

        host.Resize(width, height);

        var bubble = host.Find<Bubble>();
        var slots = player.Level.AllContainers.SelectMany(static container => container.Slots);
        Assert.All(slots, slot => Assert.False(bubble.Covers(player.PlaceOf(slot))));
        var view = player.Get<ViewManager>().Scene.View;
        var belt = player.Level.Conveyor.Loop.Select(segment => view.ToViewPoint(new(segment.Position, 0)));
        Assert.All(belt, place => Assert.False(bubble.Covers(place)));
        var boosters = host.FindAll<CoreHelperButton>();
        Assert.Equal(3, boosters.Count(IsClear));

        bool IsClear(CoreHelperButton booster) =>
            booster.ViewBox.Max.Y < bubble.ViewBox.Min.Y || booster.ViewBox.Min.X > bubble.ViewBox.Max.X;
    }

    public void Dispose() => _player.Dispose();

    LastChanceTooltipContentInjection Offer(float seconds)
    {
        var target = _player.Host.Find<SpeedUpToggle>();
        var tooltip = new TooltipModel(
            new(target)
            {
                Timeout = -1,
                RemoveOnInput = false,
                RemoveOnWindow = false,
            }
        );
        var chance = new LastChanceTooltipContentInjection(tooltip, LocalizationText.Literal("Make room!"), seconds);
        _player.Host.Get<TooltipController>().Show(tooltip.AddContent(chance));
        _player.Host.Until(() => _player.Host.FindAll<Tooltip>().Count > 0);
        return chance;
    }
}
