using System.Collections;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public class MotionTests
{
    readonly Loop _loop = new(new FixedClock(0.0625));
    readonly List<string> _steps = [];

    [Fact]
    public void An_easing_is_found_by_its_name()
    {
        Assert.Equal(0.25f, Ease.Find("InQuad")!(0.5f));
        Assert.Null(Ease.Find("Mix"));
    }

    [Theory]
    [InlineData(1, false, 0.5f, 1, 1)]
    [InlineData(2, false, 0.5f, 0.5f, 1)]
    [InlineData(2, true, 0.5f, 0.5f, 0)]
    [InlineData(-1, true, 0.5f, 0.5f, 0.5f)]
    public void A_tween_runs_its_rounds(int rounds, bool pingPong, float after1, float after3, float after9)
    {
        float value = -1;
        _loop.Tweens.Start(new Tween(0.125f, v => value = v, Ease.Linear) { Rounds = rounds, IsPingPong = pingPong });
        Assert.Equal(0, value);
        Step(1);
        Assert.Equal(after1, value);
        Step(2);
        Assert.Equal(after3, value);
        Step(6);
        Assert.Equal(after9, value);
        Assert.Equal(rounds < 0 ? 1 : 0, _loop.Tweens.Count);
    }

    [Fact]
    public void Killing_a_tween_resumes_its_awaiters()
    {
        float value = 0;
        Tween Start() => _loop.Tweens.Start(new Tween(1, v => value = v) { Target = this });
        var (stopped, finished) = (Start(), Start());
        var (ended, completed, completedToEnd) = (
            stopped.Ended.AsTask(),
            stopped.Completed.AsTask(),
            finished.Completed.AsTask()
        );

        stopped.Kill();
        Assert.True(_loop.Tweens.IsMoving(this));
        _loop.Tweens.Kill(this, toEnd: true);
        Assert.Equal(
            (true, true, true),
            (ended.IsCompletedSuccessfully, completed.IsCanceled, completedToEnd.IsCompletedSuccessfully)
        );
        Assert.Equal((1, false), (value, _loop.Tweens.IsMoving(this)));
    }

    [Fact]
    public void Tweens_end_with_their_target()
    {
        var target = _loop.Scene.Root.AddChild();
        var moves = 0;
        _loop.Tweens.Start(new Tween(1, _ => moves++) { Target = target });
        _loop.Tweens.Start(
            new Sequence().Append(new Tween(1, _ => moves++) { Target = target }).Append(() => _steps.Add("end"))
        );
        moves = 0;
        target.Destroy();
        Step(17);
        Assert.Equal((0, 0), (moves, _loop.Tweens.Count));
        Assert.Equal(["end"], _steps);
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_time_and_every_round()
    {
        float first = -1,
            second = -1,
            beside = -1;
        var sequence = new Sequence { Rounds = 2 }
            .Append(() => _steps.Add("start"))
            .Append(new Tween(0.125f, v => first = v, Ease.Linear))
            .Append(new Tween(0.25f, v => second = v, Ease.Linear))
            .Join(new Tween(0.125f, v => beside = v, Ease.Linear) { Delay = 0.0625f })
            .AppendDelay(0.09f)
            .Append(() => _steps.Add("end"));
        _loop.Tweens.Start(sequence);
        Assert.Equal((0, -1), (first, second));
        Step(4);
        Assert.Equal((1, 0.5f, 0.5f), (first, second, beside));
        Assert.Equal(["start"], _steps);
        Step(4);
        Assert.Equal(["start", "end", "start"], _steps);
        Step(10);
        Assert.Equal(["start", "end", "start", "end"], _steps);
        Assert.True(sequence.IsOver);
    }

    [Fact]
    public void A_sequence_can_go_back_and_forth()
    {
        float first = -1,
            second = -1;
        _loop.Tweens.Start(
            new Sequence { Rounds = 2, IsPingPong = true }
                .Append(new Tween(0.125f, v => first = v, Ease.Linear))
                .Append(new Tween(0.125f, v => second = v, Ease.Linear))
        );
        Step(5);
        Assert.Equal((1, 0.5f), (first, second));
        Step(2);
        Assert.Equal((0.5f, 0), (first, second));
        Step(1);
        Assert.Equal((0, 0), (first, second));
    }

    [Fact]
    public void An_animator_follows_triggers_flags_and_ends()
    {
        var animator = _loop
            .Scene.Root.AddChild("door")
            .Add(new StateAnimator())
            .With(new AnimatorState("Closed", 0, _ => { }))
            .With(
                new AnimatorState("Opening", 0.125f, t => _steps.Add($"{t}"))
                {
                    Events = [(0, "creak"), (0.1f, "bang")],
                }
            )
            .With(new AnimatorState("Open", 0.125f, _ => { }) { Loops = true, Events = [(0.0625f, "swing")] })
            .With(new AnimatorTransition("Closed", "Opening", "open"))
            .With(new AnimatorTransition("Opening", "Open"))
            .With(new AnimatorTransition(null, "Closed", "locked", value => value > 0));
        animator.Fired += _steps.Add;
        Step(3);
        Assert.Equal("Closed", animator.Current);

        animator.SetTrigger("open");
        var opened = animator.UntilPlayed();
        Assert.Equal(["0", "creak"], _steps);
        Step(2);
        Assert.Equal(["0", "creak", "0.5", "1", "bang"], _steps);
        Assert.Equal(("Open", true), (animator.Current, opened.IsCompleted));

        _steps.Clear();
        Step(4);
        Assert.Equal(["swing", "swing"], _steps);
        animator.SetBool("locked", true);
        Step(2);
        Assert.Equal("Closed", animator.Current);
    }

    [Fact]
    public void A_routine_nests_waits_and_ends_with_its_owner()
    {
        var wait = new TaskCompletionSource();
        var owner = _loop.Scene.Root.AddChild();
        IEnumerator Outer()
        {
            try
            {
                _steps.Add("outer");
                yield return Inner();
                _steps.Add("between");
                yield return wait.Task;
                _steps.Add("after");
                while (true)
                    yield return null;
            }
            finally
            {
                _steps.Add("cleaned up");
            }
        }
        IEnumerator Inner()
        {
            _steps.Add("inner");
            yield return null;
        }

        var routine = _loop.Run(Outer(), owner);
        Assert.Equal(["outer", "inner"], _steps);
        Step(3);
        Assert.Equal("between", _steps[^1]);
        wait.SetResult();
        Step(2);
        Assert.Equal("after", _steps[^1]);
        owner.Destroy();
        Step(1);
        Assert.Equal("cleaned up", _steps[^1]);
        Assert.Equal((true, false, 0), (routine.Done.IsDone, routine.Done.Succeeded, _loop.Routines.Count));
    }

    [Fact]
    public void A_routine_can_wait_for_parallel_routines()
    {
        IEnumerator Wait(int frames)
        {
            while (frames-- > 0)
                yield return null;
        }
        IEnumerator Both()
        {
            Routine longer = _loop.Run(Wait(5)),
                shorter = _loop.Run(Wait(2));
            yield return longer;
            yield return shorter;
        }

        var both = _loop.Run(Both());
        Step(4);
        Assert.False(both.Done.IsDone);
        Step(2);
        Assert.True(both.Done.Succeeded);
    }

    [Fact]
    public void A_failed_task_fails_its_routine()
    {
        using var errors = new LoggedErrors();
        IEnumerator Awaits(Task task)
        {
            yield return task;
        }

        var failed = _loop.Run(Awaits(Task.FromException(new InvalidOperationException("no"))));
        var stopped = _loop.Run(Awaits(Task.FromCanceled(new(true))));
        Assert.Equal(["[Routine] no"], errors.Texts);
        Assert.True(failed.Done.AsTask().IsFaulted && stopped.Done.AsTask().IsCanceled);
    }

    [Fact]
    public void A_curve_passes_its_points_and_keeps_their_slopes()
    {
        var curve = new Curve(new(1, 10, 0, 0), new(0, 0), new(3, 30, 10, 0));
        Assert.Equal([0, 0, 5, 10, 30, 30], new[] { -1, 0, 0.5f, 1, 3, 9 }.Select(curve.At));
        Assert.Equal(0.25f, Curve.Line(0, 1).At(0.25f), 5);
        Assert.InRange(curve.At(3) - curve.At(2.99f), 0.09f, 0.11f);
    }

    [Fact]
    public void Every_ease_maps_0_to_0_and_1_to_1()
    {
        var eases = typeof(Ease)
            .GetMethods()
            .Where(m => m.ReturnType == typeof(float) && m.IsStatic)
            .Select(m => m.CreateDelegate<Func<float, float>>())
            .ToArray();
        Assert.NotEmpty(eases);
        Assert.All(eases, ease =>
        {
            Assert.Equal(0, ease(0), 3);
            Assert.Equal(1, ease(1), 3);
        });
    }

    void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
            _loop.Step();
    }
}
