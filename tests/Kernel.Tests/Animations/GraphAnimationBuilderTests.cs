/*
 * Checks how GraphAnimationBuilder inserts, replaces and anchors nodes by name, and when
 * callbacks, view events and fences fire. Most insertions start from Queue, which lays out x at
 * 0-2 and y at 2-3, and Fill puts a two-frame animation into the new group. TestScreen plays the
 * result, and the timeline shows how the nodes around the anchor have moved. The remaining tests
 * record calls or frames instead.
 */
namespace Kernel.Tests.Animations;

public class GraphAnimationBuilderTests
{
    /// <summary>
    /// InTurn makes the inserted node and its anchor follow each other; without it they start
    /// together. Late allows an anchor that does not exist yet.
    /// </summary>
    const GraphAnimBuilderOptions InTurn = GraphAnimBuilderOptions.SequentialPlaying,
        Late = GraphAnimBuilderOptions.LateInsertion;

    public static TheoryData<string, Action<GraphAnimationBuilder>, string> Insertions =>
        new()
        {
            {
                "behind, in turn",
                g =>
                {
                    Queue(g);
                    // The successor of x is moved behind the group: x ends at 2, the group at 4,
                    // and y shifts from 2-3 to 4-5.
                    Fill(g.AddGroupAfter("x", "new", InTurn));
                },
                "x:0-2 new:2-4 y:4-5"
            },
            {
                "behind, at once",
                g =>
                {
                    Queue(g);
                    // Without InTurn the group runs alongside x, and y waits for both, so it still
                    // starts at 2.
                    Fill(g.AddGroupAfter("x", "new"));
                },
                "x:0-2 new:0-2 y:2-3"
            },
            {
                "before, in turn",
                g =>
                {
                    Queue(g);
                    Fill(g.AddGroupBefore("y", "new", InTurn));
                },
                "x:0-2 new:2-4 y:4-5"
            },
            {
                "in place of",
                g =>
                {
                    Queue(g);
                    // The group takes over the place of x in the queue, so y waits for the group
                    // and x never plays.
                    Fill(g.ReplaceWithGroup("x"));
                },
                "new:0-2 y:2-3"
            },
            {
                "the latest of that name",
                g =>
                {
                    Queue(g);
                    // A second x outside the queue, ending at 5; the insertion must pick this one,
                    // which puts new at 5-6 and not at 2-3.
                    g.Add("x", new Touch(5));
                    g.AddAfter("x", "new", new Touch(1), InTurn);
                },
                "x:0-2 y:2-3 x:0-5 new:5-6"
            },
            {
                "one still to come",
                g =>
                {
                    // The anchor is added only by the next call, yet the result is the same as if
                    // x had been there already: new at 2-3 and y pushed to 3-4.
                    g.AddAfter("x", "new", new Touch(1), InTurn | Late);
                    Queue(g);
                },
                "x:0-2 new:2-3 y:3-4"
            },
            {
                "one that never comes",
                g =>
                {
                    // If the anchor never turns up, the animation is not lost: it plays unanchored
                    // from frame 0.
                    g.AddAfter("z", "new", new Touch(1), InTurn | Late);
                    Queue(g);
                },
                "new:0-1 x:0-2 y:2-3"
            },
        };

    [Theory]
    [MemberData(nameof(Insertions), DisableDiscoveryEnumeration = true)]
    public void Nodes_can_be_inserted_at_a_named_anchor(
        string what,
        Action<GraphAnimationBuilder> fill,
        string timeline
    )
    {
        using var screen = new TestScreen();

        Assert.Equal((what, timeline), (what, screen.Play(fill)));
    }

    [Fact]
    public void Insertion_at_a_missing_anchor_adds_nothing()
    {
        using var screen = new TestScreen();
        screen.Play(g =>
        {
            // A missing anchor is reported by the return value, null or false, whereas giving the
            // new group the name of its anchor throws.
            Assert.Null(g.AddGroupAfter("x", "new"));
            Assert.False(g.Replace("x", new Touch(1)));
            Assert.Throws<ArgumentException>(() => g.AddGroupAfter("x", "x"));
        });

        Assert.Empty(screen.Timeline);
    }

    [Fact]
    public void Inserted_animations_raise_their_callbacks()
    {
        using var screen = new TestScreen();
        var calls = new List<string>();
        screen.Play(g =>
        {
            g.Add("x", new Touch(1));
            // The replacement keeps the name x, so the insertions below can still anchor to it.
            g.Replace("x", new Touch(2), onEnd: () => calls.Add("replaced"));
            g.AddBefore("x", "first", new Touch(1), InTurn, () => calls.Add("before"));
            var last = new Touch(1).WithCallbacks(onEnd: (own, aborted) => calls.Add($"{own.Name} {aborted}"));
            g.AddAfter("x", "last", last, InTurn, () => calls.Add("after"));
        });

        // The order follows play: first, the replaced x, then last. For last, the callback passed
        // to AddAfter comes before the animation's own, which receives the node's name and False
        // for not aborted.
        Assert.Equal(["before", "replaced", "after", "last False"], calls);
    }

    [Fact]
    public void A_queued_view_event_receives_the_model_and_its_view()
    {
        using var screen = new TestScreen();
        var seen = (0, 0);
        screen.Play(g =>
        {
            var queue = g.AddQueue("queue");
            queue.Enqueue("wait", new Touch(2));
            // Queued behind a wait, the event gets a view that belongs to the given model, hence 7
            // for both IDs.
            queue.EnqueueViewEvent<TestModel, TestView>("look", new(7), (model, view) =>
                seen = (model.ID, view.ModelID)
            );
        });

        Assert.Equal((7, 7), seen);
    }

    [Fact]
    public void A_fence_marks_the_moment_after_everything_before()
    {
        using var screen = new TestScreen();
        var (model, passed, seen) = (new TestModel(1), -1L, 0);
        screen.Play(g =>
        {
            g.Add("count", new Count(3, model));
            g.AddFences(() => passed = screen.Frame, null, model);
            g.AddViewEvent<TestView>("look", model, view => seen = view.Value);
        });

        // The count ends at frame 3, and both the fence and the view event come right after it, so
        // the view already shows the final 3.
        Assert.Equal((3, 3), (passed, seen));
    }

    [Fact]
    public void One_bad_animation_loses_no_other_and_breaks_no_order()
    {
        using var screen = new TestScreen();
        // One message for the animation without a model and one for the class with the wrong view
        // reference; both are expected before the graph is built.
        screen.Host.Expect("Count._model must be not null!");
        screen.Host.Expect("isn't found!");

        var timeline = screen.Play(g =>
        {
            var queue = g.AddQueue("q");
            queue.Enqueue("x", new Touch(2));
            queue.Enqueue("bad", new Count(5, null));
            queue.Enqueue("worse", new Misdeclared());
            queue.Enqueue("y", new Touch(1));
        });

        // The two bad entries take no time, and y still waits for x instead of starting at 0.
        Assert.Equal("x:0-2 y:2-3", timeline);
    }

    static void Queue(GraphAnimationBuilder graph)
    {
        var queue = graph.AddQueue("q");
        queue.Enqueue("x", new Touch(2));
        queue.Enqueue("y", new Touch(1));
    }

    /// <summary>
    /// The group must exist: a null from a missing anchor would throw here and fail the test.
    /// </summary>
    static void Fill(GraphGroup? group) => group!.Add("new", new Touch(2));

    sealed class Misdeclared : ImmediateGraphAnim
    {
        /// <summary>
        /// Names a member that this class does not declare, which is what makes the lookup fail.
        /// </summary>
        [LayoutInjectView("_gone")]
        readonly TestView? _view = null;

        public override void CompleteImmediately() => _view?.UpdateView();
    }
}
