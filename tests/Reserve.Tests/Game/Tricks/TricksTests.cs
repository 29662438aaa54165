/*
 * Checks when the tricks manager buys, activates and consumes a trick, and when it lets the next
 * one start. The constructor binds two handlers and installs three trick configs in a player. A
 * test calls UseTrick and later ends the activation itself through the handler's Result, then
 * reads coins, stock or the number of activations.
 */
using Game.Items;
using Game.Tricks;

namespace Game.Tests.Boosters;

public sealed class TricksTests : IDisposable
{
    readonly First _first = new();
    readonly Second _second = new();
    readonly TrickConfigData _wand = new Data<First> { Item = GameItems.Wand, Price = new(GameItems.Coins, 100) };
    readonly TrickConfigData _storage = new Data<Second>
    {
        Item = GameItems.Storage,
        Price = new(GameItems.Coins, 100),
    };
    /// <summary>
    /// Only First and Second are bound, so looking up the base type Handler finds nothing.
    /// </summary>
    readonly TrickConfigData _unbound = new Data<Handler>
    {
        Item = GameItems.MoreBelt,
        Price = new(GameItems.Coins, 100),
    };
    readonly Player _player;
    readonly TricksManager _tricks;

    public TricksTests()
    {
        _player = new(project =>
        {
            project.Bind(_first);
            project.Bind(_second);
            TricksInstaller.Install(project, new(new("Wand", _wand), new("Storage", _storage), new("Belt", _unbound)));
        });
        _tricks = _player.Host.Get<TricksManager>();
    }

    public void Dispose() => _player.Dispose();

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_trick_without_stock_is_bought_and_is_consumed_only_if_it_was_used(bool isUsed, int left)
    {
        // With no stock, the trick is bought first: 300 coins less the price of 100 leaves 200.
        // The bought one is taken from stock only when the handler reports true.
        _player.SetCount(GameItems.Wand, 0);

        _tricks.UseTrick(_wand);
        Complete(_first, isUsed);

        Assert.Equal((200, left), (_player.CountOf(GameItems.Coins), _player.CountOf(GameItems.Wand)));
    }

    [Fact]
    public void A_trick_without_a_handler_is_not_paid_for()
    {
        _player.Host.Expect("No Handler is bound");
        _player.SetCount(GameItems.MoreBelt, 0);

        _tricks.UseTrick(_unbound);

        // The coins are untouched, so the missing handler must be noticed before the purchase.
        Assert.Equal(300, _player.CountOf(GameItems.Coins));
    }

    [Fact]
    public void A_late_completion_leaves_the_next_trick_active_and_a_failure_blocks_none()
    {
        _player.Host.Expect("broken");
        _tricks.UseTrick(_wand);
        // Using the active wand again cancels it while its task is still pending, which lets the
        // storage trick start.
        _tricks.UseTrick(_wand);
        _tricks.UseTrick(_storage);
        // The cancelled wand's task ends only now. If that cleared the active trick, the wand
        // could start below and Activations would be 2.
        Complete(_first, false);

        _tricks.UseTrick(_wand);
        Assert.Equal(1, _first.Activations);

        _second.Result.SetException(new InvalidOperationException("broken"));
        _player.Host.Step();
        // The failed storage trick no longer counts as active, so the wand activates a second
        // time.
        _tricks.UseTrick(_wand);
        Assert.Equal(2, _first.Activations);
    }

    void Complete(Handler handler, bool isUsed)
    {
        // A completion source accepts one result, so call this at most once for each handler. The
        // step afterwards lets the manager react to the result.
        handler.Result.SetResult(isUsed);
        _player.Host.Step();
    }

    class Handler : ITrickHandler
    {
        public TaskCompletionSource<bool> Result { get; } = new();
        public int Activations { get; private set; }

        public Task<bool> Activate()
        {
            Activations++;
            return Result.Task;
        }

        public void Deactivate() { }
    }

    sealed class First : Handler;

    sealed class Second : Handler;

    sealed class Data<THandler> : TrickConfigData<THandler>
        where THandler : ITrickHandler
    {
        public override string AnalyticSourceName => "sample";
    }
}
