using System.Collections;

namespace Kernel.Animations;

public abstract partial class GraphAnim
{
    protected IEnumerator Delay(float seconds)
    {
        var end = Loop.Frame.Time + seconds;
        while (Loop.Frame.Time < end)
            yield return null;
    }

    /// <summary>Reports an interpolated value every frame, ending with exactly <paramref name="to"/>.</summary>
    protected IEnumerator Interpolate<T>(T from, T to, float seconds, Action<T> set, Func<float, float>? ease = null) =>
        Loop.Interpolate(from, to, seconds, set, ease);

    protected static IEnumerator WaitForFrames(int frames)
    {
        while (frames-- > 0)
            yield return null;
    }

    /// <summary>Waits until the animator leaves its state or reaches the state's end (the next, if it loops).</summary>
    protected static IEnumerator WaitForAnimator(StateAnimator? animator)
    {
        if (animator is not { IsActive: true })
            yield break;
        var state = animator.Current;
        var end = animator.IsLooping ? Math.Floor(animator.Rounds) + 1 : 1;
        while (animator.IsActive && animator.Current == state && animator.Rounds < end)
        {
            if (animator.Speed == 0)
            {
                yield return GraphAnimationSignal.Abort;
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>Waits until a screen element's hide has ended, even if it failed or was canceled.</summary>
    protected static IEnumerator WaitForHide(IUILifecycle? lifecycle)
    {
        while (lifecycle is { HideCompletion.IsDone: false })
            yield return null;
    }

    /// <summary>Plays a routine for at most the given time, measured from this call.</summary>
    protected IEnumerator Limit(IEnumerator? routine, float seconds)
    {
        var end = Loop.Frame.Time + seconds;
        return Limit(routine, () => Loop.Frame.Time >= end);
    }

    /// <summary>Plays a routine until it ends or the condition, checked between its steps, is true.</summary>
    protected static IEnumerator Limit(IEnumerator? routine, Func<bool> until)
    {
        while (routine != null && !until() && routine.MoveNext())
            yield return routine.Current;
    }

    /// <summary>
    /// Plays routines in parallel until all have ended. Entering and leaving a nested routine each take a frame.
    /// Yielding a task is not supported.
    /// </summary>
    protected static IEnumerator Parallel(params IEnumerator?[]? routines)
    {
        var branches = new List<Stack<IEnumerator>>();
        foreach (var routine in routines ?? [])
            if (routine != null)
                branches.Add(new([routine]));

        while (true)
        {
            for (var i = 0; i < branches.Count; i++)
            {
                if (Step(branches[i]) is GraphAnimationSignal.Abort)
                {
                    yield return GraphAnimationSignal.Abort;
                    yield break;
                }
                if (branches[i].Count == 0)
                    branches.RemoveAt(i--);
            }
            if (branches.Count == 0)
                yield break;
            yield return null;
        }
    }

    static GraphAnimationSignal? Step(Stack<IEnumerator> branch)
    {
        try
        {
            var top = branch.Peek();
            if (!top.MoveNext())
            {
                branch.Pop();
                return null;
            }
            switch (top.Current)
            {
                case GraphAnimationSignal signal:
                    return signal;
                case IEnumerator inner:
                    branch.Push(inner);
                    break;
                case IEnumerable sequence:
                    branch.Push(sequence.GetEnumerator());
                    break;
                case Task:
                    Log.Error($"{nameof(Task)} isn't supported for {nameof(GraphAnim)}.{nameof(Parallel)}");
                    break;
            }
        }
        catch (Exception ex)
        {
            Log.Error($"[Animation] {ex.Message}", ex);
            branch.Pop();
        }
        return null;
    }
}
