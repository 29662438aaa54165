/*
 * Tests the undo history alone, without an editor. Each Step writes its sign and name to a shared
 * log, so the log shows which actions ran and in what order, and a Step told to fail throws
 * instead.
 */
namespace Editor.Tests;

public sealed class UndoManagerTests : IDisposable
{
    readonly DependencyContainer _services = new("Test");
    readonly UndoManager _history;
    readonly List<string> _log = [];

    /// <summary>
    /// Assigned here because a field initializer cannot read another instance field.
    /// </summary>
    public UndoManagerTests() => _history = new(_services);

    public void Dispose() => _services.Dispose();

    [Fact]
    public void A_batch_runs_when_it_closes_and_is_undone_backwards()
    {
        _history.Batch(() =>
        {
            _history.AddAction(new Step(_log, "a"));
            _history.AddAction(new Step(_log, "b"));
            // Adding inside a batch only queues the actions.
            Assert.Empty(_log);
        });
        _history.Undo();
        // An empty batch must not discard what can be redone.
        _history.Batch(() => { });
        Assert.Equal(["+a", "+b", "-b", "-a"], _log);
        Assert.True(_history.RedoAvailable);
    }

    [Fact]
    public void A_failing_batch_is_rolled_back_and_swallows_no_later_edit()
    {
        Assert.Throws<InvalidOperationException>(() =>
            _history.Batch(() =>
            {
                _history.AddAction(new Step(_log, "a"));
                _history.AddAction(new Step(_log, "b") { Fails = true });
            })
        );
        // This batch throws in its own body. The next action still runs at once, which shows that
        // the batch was closed.
        Assert.Throws<InvalidOperationException>(() => _history.Batch(() => throw new InvalidOperationException()));
        Assert.False(_history.UndoAvailable);
        _history.AddAction(new Step(_log, "c"));
        Assert.Equal(["+a", "-a", "+c"], _log);
    }

    [Fact]
    public void A_failing_undo_leaves_the_step_where_it_was()
    {
        var step = new Step(_log, "a");
        _history.AddAction(step);
        step.Fails = true;
        Assert.Throws<InvalidOperationException>(_history.Undo);
        Assert.Equal((true, false), (_history.UndoAvailable, _history.RedoAvailable));
    }

    sealed class Step(List<string> log, string name) : IUndoAction
    {
        public bool Fails { get; set; }

        public void Redo() => Write("+");

        public void Undo() => Write("-");

        /// <summary>
        /// The exception is thrown while the argument is evaluated, so a failing step leaves no
        /// entry.
        /// </summary>
        void Write(string sign) => log.Add(Fails ? throw new InvalidOperationException() : sign + name);
    }
}
