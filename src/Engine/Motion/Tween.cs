namespace Engine;

/// <summary>A change over time. Start it with <see cref="Tweens.Start{T}"/> or put it into a <see cref="Sequence"/>.</summary>
public class Tween
{
    readonly Action<float>? _set;
    readonly Func<float, float> _ease;
    Completion? _ended,
        _completed;
    double _time;

    public Tween(float seconds, Action<float> set, Func<float, float>? ease = null)
        : this(seconds)
    {
        _set = set;
        _ease = ease ?? Ease.OutQuad;
    }

    private protected Tween(float seconds)
    {
        Seconds = seconds;
        _ease = Ease.Linear;
    }

    /// <summary>The duration of one round, excluding the delay.</summary>
    public float Seconds { get; private protected set; }
    public float Delay { get; init; }

    /// <summary>The number of rounds, or -1 to repeat forever.</summary>
    public int Rounds { get; init; } = 1;

    /// <summary>Whether every second round runs backwards.</summary>
    public bool IsPingPong { get; init; }

    /// <summary>Whether it ignores the time scale, and so runs while the game is paused.</summary>
    public bool IsUnscaled { get; init; }

    /// <summary>The animated object. Tweens can be killed by target, and end when it is destroyed.</summary>
    public object? Target { get; init; }

    public bool IsOver { get; private set; }
    public bool WasKilled { get; private set; }

    /// <summary>Completes when the tween finishes or is killed.</summary>
    public Completion Ended => _ended ??= Over(new Completion(), cancelled: false);

    /// <summary>Completes when the tween finishes. Cancelled if it is killed first.</summary>
    public Completion Completed => _completed ??= Over(new Completion(), WasKilled);

    internal bool HasLostTarget => Target is SceneObject { IsDestroyed: true } or Component { IsDestroyed: true };
    internal float Length => Rounds < 0 ? float.PositiveInfinity : Delay + Seconds * Rounds;

    /// <param name="toEnd">Applies the final value first and counts the tween as completed.</param>
    public void Kill(bool toEnd = false)
    {
        if (IsOver)
            return;
        if (toEnd && Rounds >= 0)
            Seek(Length);
        End(killed: !toEnd);
    }

    internal bool Advance(float dt)
    {
        if (IsOver)
            return false;
        if (HasLostTarget)
        {
            End(killed: true);
            return false;
        }
        _time += dt;
        Seek(_time);
        if (!IsOver && _time >= Length)
            End(killed: false);
        return !IsOver;
    }

    /// <summary>Applies the value at a time measured from the start of the delay.</summary>
    internal void Seek(double time)
    {
        if (time < Delay)
            return;
        var rounds = Seconds > 0 ? (time - Delay) / Seconds : Math.Max(Rounds, 1);
        if (Rounds >= 0 && rounds >= Rounds)
            Show(IsPingPong && Rounds % 2 == 0 ? 0 : 1);
        else
        {
            var round = (int)rounds;
            Show((float)(IsPingPong && round % 2 == 1 ? 1 - (rounds - round) : rounds - round));
        }
    }

    private protected virtual void Show(float progress) => _set!(_ease(progress));

    void End(bool killed)
    {
        IsOver = true;
        WasKilled = killed;
        if (_completed != null)
            Over(_completed, killed);
        _ended?.TrySet();
    }

    Completion Over(Completion point, bool cancelled)
    {
        if (IsOver && cancelled)
            point.TryCancel();
        else if (IsOver)
            point.TrySet();
        return point;
    }
}
