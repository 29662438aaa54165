/*
 * Checks how a request to enter a level can be replaced by another. Resolvers register with the
 * coordinator under a priority, and a request sent with AllowRedirect may be exchanged for what
 * they return. The replaced request waits in PendingReturnRequest until the other level is won.
 * Redirect serves as a resolver that accepts each request.
 */
using System.Diagnostics.CodeAnalysis;
using Game.Core;
using Game.Empty;
using Game.Gateway;
using Xunit;

namespace Game.Tests.Gateway;

public sealed class GatewayTests
{
    [Fact]
    public void A_redirected_level_comes_first_and_the_one_that_waited_after_its_win()
    {
        using var player = new Player();
        var coordinator = player.Host.Get<IGameplayEntryCoordinator>();
        var bonus = new Redirect(new CoreStateParams(new GameParams(1, "bonus")));
        coordinator.Register(bonus, 100);
        var wanted = new CoreStateParams(new GameParams(2, "meta"));

        player.Host.Get<IGameStateGateway>().EnterCore(wanted, GameplayEntryOptions.AllowRedirect).Forget();
        player.WaitForLevel();
        Assert.Equal((1, wanted), (player.Level.GameParams!.LevelId, coordinator.PendingReturnRequest));
        // Redirect never declines, so it is withdrawn before the win and can't claim the returning
        // request too.
        coordinator.Unregister(bonus);

        player.Win();
        player.PassWinScreens();
        player.WaitForLevel();
        // The level that waited is now played, and its source, "meta" at first, reads as a
        // seamless transition.
        Assert.Equal(
            (wanted.GameParams, GameParams.SEAMLESS_TRANSITION_SOURCE),
            (player.Level.GameParams, player.Level.GameParams!.Source)
        );
        Assert.Null(coordinator.PendingReturnRequest);
    }

    [Fact]
    public void The_resolver_with_the_highest_priority_is_asked_first()
    {
        var coordinator = new GameplayEntryCoordinator();
        // All three hold the same null, so the assertions below tell them apart by reference.
        IGameStateParams request = new CoreStateParams(null),
            low = new CoreStateParams(null),
            high = new CoreStateParams(null);
        var first = new Redirect(high);
        coordinator.Register(new Redirect(low), 50);
        coordinator.Register(first, 100);
        // Registering the same resolver again at 10 must not put it behind the one at 50. One
        // Unregister then has to remove it completely, or high would come back.
        coordinator.Register(first, 10);
        Assert.True(coordinator.TryResolveRedirect(ref request, out var redirect));
        Assert.Same(high, redirect);

        coordinator.Unregister(first);
        Assert.True(coordinator.TryResolveRedirect(ref request, out redirect));
        Assert.Same(low, redirect);
    }

    [Fact]
    public void A_request_that_belongs_to_no_mode_fails_without_a_switch()
    {
        using var player = new Player();
        var state = player.Host.Get<IGameStateHolder>().CurrState;
        var entry = player
            .Host.Get<IGameStateGateway>()
            .EnterCore(new EmptyStateParams(), GameplayEntryOptions.AllowRedirect);
        // The exception is read without running a frame, so the task must have failed by the time
        // EnterCore returns. Task wraps it in an AggregateException, hence InnerException.
        Assert.IsType<ArgumentException>(entry.Exception?.InnerException);
        // Leaves time for a late switch to show itself.
        player.Host.Step(10);
        Assert.Equal(state, player.Host.Get<IGameStateHolder>().CurrState);
    }

    sealed class Redirect(IGameStateParams to) : IGameplayEntryResolver
    {
        public bool TryResolveRedirect(ref IGameStateParams request, [NotNullWhen(true)] out IGameStateParams? redirect)
        {
            redirect = to;
            return true;
        }
    }
}
