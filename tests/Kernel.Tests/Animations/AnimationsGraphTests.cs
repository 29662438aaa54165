/*
 * Checks in which order a graph plays its animations, what it locks meanwhile and how it copes
 * with failure, cancellation and clearing. A test fills a GraphAnimationBuilder through
 * TestScreen, then compares either a timeline or the locks after a counted number of frames. A
 * timeline entry reads name:start-end, and entries are sorted by their end. Animations that share
 * an object wait for each other unless their type allows otherwise. Steps lets a test script
 * exactly what an animation yields.
 */
using System.Collections;

namespace Kernel.Tests.Animations;

public class AnimationsGraphTests
{
    /// <summary>
    /// Two distinct lock targets: animations on different ones may overlap, those on the same one
    /// queue up.
    /// </summary>
    readonly object _a = "A",
        _b = "B";

    /// <summary>Each case lists animations (frames, objects) and the frames in which they should play.</summary>
    public static TheoryData<string, Action<GraphAnimationBuilder, object, object>, string> Orders =>
        new()
        {
            {
                "one object in turn",
                (g, a, b) => Add(g, new Touch(3, a), new Touch(2, a), new Touch(1, a)),
                "1:0-3 2:3-5 3:5-6"
            },
            {
                "two objects at once",
                (g, a, b) => Add(g, new Touch(3, a), new Touch(2, b), new Touch(1, a, b)),
                "2:0-2 1:0-3 3:3-4"
            },
            {
                "together where both allow it",
                (g, a, b) => Add(g, new TouchTogether(3, a), new TouchTogether(2, a), new Touch(1, a)),
                "2:0-2 1:0-3 3:3-4"
            },
            {
                "not together with one that does not",
                (g, a, b) => Add(g, new Touch(2, a), new TouchTogether(1, a), new TouchTogether(1, a)),
                "1:0-2 2:2-3 3:2-3"
            },
            {
                "from the start of the one before",
                (g, a, b) => Add(g, new Touch(1, a), new Touch(4, a), new TouchAfterStart(1, a), new Touch(1, a)),
                "1:0-1 3:1-2 2:1-5 4:5-6"
            },
            { "later by a delay", (g, a, b) => Add(g, new Touch(2, a), new TouchLater(1, a)), "1:0-2 2:5-6" },
            {
                "barriers, with nothing but a moment in between",
                (g, a, b) =>
                {
                    Add(g, new Touch(2, a));
                    // Barriers and fences take no frames themselves: the animation on b starts at
                    // 2, right when the one on a ends, although the two share no object.
                    g.AddBarrier();
                    g.AddBarrier();
                    g.AddFences(b);
                    g.AddBarrier();
                    Add(g, new Touch(1, b));
                },
                "1:0-2 1:2-3"
            },
            {
                "queue",
                (g, a, b) =>
                {
                    var queue = g.AddQueue("queue");
                    queue.Enqueue("x", new Touch(2));
                    // A delay of zero costs no frame, so y starts at 2, where x ends.
                    queue.EnqueueDelay(0);
                    queue.Enqueue("y", new Touch(1));
                    // Add joins the step that was enqueued last instead of waiting for it: z
                    // starts at 2 together with y.
                    queue.Add("z", new Touch(2));
                    // Counts from the end of the longer of y and z: 4 + 3 = 7, the start of the
                    // last animation.
                    queue.EnqueueFramesDelay(3);
                    queue.Enqueue("last", new Touch(1));
                },
                "x:0-2 y:2-3 z:2-4 last:7-8"
            },
            {
                "groups in groups",
                (g, a, b) =>
                {
                    var queue = g.AddQueue("queue");
                    var inner = queue.EnqueueGroup("inner");
                    // The inner group has its own order, x at 0-2 and then y at 2-3, and the outer
                    // queue goes on only when all of it is over.
                    inner.Add("x", new Touch(2));
                    inner.Enqueue("y", new Touch(1));
                    // An empty group neither blocks the queue nor costs a frame, so the last
                    // animation starts at 3.
                    queue.EnqueueGroup("empty");
                    queue.Enqueue("last", new Touch(1));
                },
                "x:0-2 y:2-3 last:3-4"
            },
        };

    /// <summary>
    /// Names the animations 1, 2, 3 by position, which is how the timelines refer to them.
    /// </summary>
    static void Add(GraphAnimationBuilder graph, params GraphAnim[] animations)
    {
        for (var i = 0; i < animations.Length; i++)
            graph.Add($"{i + 1}", animations[i]);
    }

    [Theory]
    [MemberData(nameof(Orders), DisableDiscoveryEnumeration = true)]
    public void Animations_keep_their_order(
        string what,
        Action<GraphAnimationBuilder, object, object> fill,
        string timeline
    )
    {
        using var screen = new TestScreen();

        // Including the description makes a failed comparison say which case it was. For example,
        // touches of 3 frames on a and 2 on b both start at 0, and one that needs a and b waits
        // for the longer: "2:0-2 1:0-3 3:3-4".
        Assert.Equal((what, timeline), (what, screen.Play(g => fill(g, _a, _b))));
    }

    [Fact]
    public void Objects_are_locked_while_an_animation_waits_or_plays()
    {
        using var screen = new TestScreen();
        screen.Commit(g =>
        {
            g.Add("x", new Touch(2, _a));
            g.Add("y", new TouchQuietly(5, _b));
        });

        // TouchQuietly plays for 5 frames without locking its object, so b counts as free from the
        // beginning.
        Assert.Equal(
            (true, false, true),
            (screen.Graph.IsLocked(_a), screen.Graph.IsLocked(_b), screen.Graph.IsLockedAny)
        );
        // After 2 frames only the quiet animation is left, and nothing is locked any more.
        screen.Step(2);
        Assert.Equal(
            (false, false, false),
            (screen.Graph.IsLocked(_a), screen.Graph.IsLocked(_b), screen.Graph.IsLockedAny)
        );
    }

    [Fact]
    public void A_barrier_or_a_blocker_locks_everything_until_it_has_passed()
    {
        using var screen = new TestScreen();
        screen.Commit(g =>
        {
            g.Add("x", new Touch(2, _a));
            g.AddBarrier();
            g.Add("y", new TouchQuietly(2, _b));
            g.AddUserActionBlocker(_b);
        });

        // A global lock covers objects the graph has never seen, but null never counts as locked.
        Assert.True(screen.Graph.IsGlobalLocked && screen.Graph.IsLocked("anything") && !screen.Graph.IsLocked(null));
        // At frame 3 the barrier has passed, and the blocker behind the quiet animation (frames
        // 2-4) still holds the global lock. The next frame releases it.
        screen.Step(3);
        Assert.True(screen.Graph.IsGlobalLocked);
        screen.Step();
        Assert.False(screen.Graph.IsGlobalLocked || screen.Graph.IsLockedAny);
    }

    [Fact]
    public void An_animation_whose_task_is_cancelled_ends_without_an_error()
    {
        using var screen = new TestScreen();
        var waiting = new Steps(() => Task.FromCanceled(new(canceled: true)));

        screen.Play(g => g.Add("waiting", waiting));
        screen.Step(3);

        // Cancellation brings the animation to its end state through CompleteImmediately and frees
        // its locks.
        Assert.True(waiting.IsCompletedAtOnce);
        Assert.False(screen.Graph.IsLockedAny);
    }

    [Fact]
    public void What_fails_is_logged_and_brought_to_its_end_state()
    {
        using var screen = new TestScreen();
        screen.Host.Expect("Node bad Aborted: broken");
        screen.Host.Expect("torn: inner");
        screen.Host.Expect("Animation timeout! AnimationType: Steps, timeLimit: 0.10sec");

        var bad = new Steps(() => throw new InvalidOperationException("broken"));
        var torn = new Steps(() => Failing());
        // This routine never finishes by itself, so only its time limit of 0.1 seconds can end it.
        var stuck = new Steps(() => Endless()) { Seconds = 0.1f };
        var stops = new Steps(() => GraphAnimationSignal.Abort);
        var (all, ends) = (new[] { bad, torn, stuck, stops }, new List<bool>());
        foreach (var one in all)
            one.OnEnd += ends.Add;
        screen.Play(g =>
        {
            g.Add("bad", bad);
            g.Add("torn", torn);
            g.Add("stuck", stuck);
            g.Add("stops", stops);
            // Each Steps has an object of its own, so the four play side by side; the fences wait
            // for all those objects.
            g.AddFences(all.Select(one => one.Object));
        });

        // These values are in the order in which the animations ended, while the next assertion
        // follows the order of the array.
        Assert.Equal([true, true, false, true], ends);
        // Only torn, which fails inside a nested routine, ends without CompleteImmediately.
        Assert.Equal([true, false, true, true], all.Select(one => one.IsCompletedAtOnce));

        static IEnumerator Failing()
        {
            yield return null;
            throw new InvalidOperationException("inner");
        }

        static IEnumerator Endless()
        {
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void Nested_routines_begin_a_frame_later_and_tasks_are_waited_for()
    {
        using var screen = new TestScreen();
        var over = new TaskCompletionSource();
        var frames = new List<long>();
        var nested = new Steps(() => Inner(), () => over.Task, () => null);
        nested.OnEnd += _ => frames.Add(screen.Frame);
        screen.Commit(g => g.Add("nested", nested));
        screen.Step(5);
        // Completed between frames 5 and 6, so the animation has to wait on the task until then.
        over.SetResult();
        screen.Step(3);

        // The nested routine starts at frame 1, not 0, and resumes at 2. The task is complete
        // after frame 5, and with the last null step the end falls on frame 7.
        Assert.Equal([1, 2, 7], frames);

        IEnumerator Inner()
        {
            frames.Add(screen.Frame);
            yield return null;
            frames.Add(screen.Frame);
        }
    }

    [Fact]
    public void A_cleared_graph_frees_everything_and_old_animations_touch_nothing_new()
    {
        using var screen = new TestScreen();
        var (model, other) = (new TestModel(1), new TestModel(2));
        var next = new Touch(1, model);
        screen.Commit(g =>
        {
            g.Add("count", new Count(10, model));
            g.Add("next", next);
            g.AddBarrier();
            g.Add("late", new Touch(1, other));
        });
        screen.Step(2);

        // Clearing has to drop the running count, the waiting touch and the barrier together with
        // their locks.
        screen.Graph.ClearGraph();
        Assert.False(screen.Graph.IsLockedAny || screen.Graph.IsGlobalLocked);
        // Removing the view makes the new count begin on a fresh one, so no value of the old count
        // can remain.
        screen.RemoveView(model);
        screen.Commit(g => g.Add("new", new Count(20, model)));
        screen.Step(12);

        Assert.True(screen.TryGetView(model, out var view) && ((TestView)view).Value == 12); // Set by the new one only.
        // The new count has played 12 of its 20 frames, so it still holds the model.
        Assert.True(screen.Graph.IsLocked(model));
        Assert.False(next.HasStarted);
    }

    [Fact]
    public void An_interrupted_animation_keeps_its_locks_until_the_graph_is_cleared()
    {
        using var screen = new TestScreen();
        var animation = new Steps(() => null, () => null) { IsInterrupted = true };
        screen.Commit(g => g.Add("interrupted", animation));
        // Two null steps would be over well within 5 frames; the lock is still held because
        // Interrupted keeps the animation from being released.
        screen.Step(5);

        Assert.True(screen.Graph.IsLocked(animation.Object));
        screen.Graph.ClearGraph();
        Assert.False(screen.Graph.IsLocked(animation.Object));
    }

    /// <summary>An animation that yields the given values one by one.</summary>
    sealed class Steps(params Func<object?>[] steps) : GraphAnim
    {
        /// <summary>
        /// Makes this object the one the animation locks. It is new for each instance, so separate
        /// Steps never wait for each other.
        /// </summary>
        [LayoutRef]
        public readonly object Object = new();

        public float Seconds { get; init; }
        public bool IsInterrupted { get; init; }
        public bool IsCompletedAtOnce { get; private set; }
        public override float TimeLimit => Seconds;
        public override bool Interrupted => IsInterrupted;

        public override IEnumerator Play()
        {
            // Each function is called only when its turn comes, so an exception or a new task
            // arises during play and not while the graph is built.
            foreach (var step in steps)
                yield return step();
        }

        public override void CompleteImmediately() => IsCompletedAtOnce = true;
    }
}
