namespace Engine;

/// <summary>Tweens and callbacks on one timeline, played as a single tween.</summary>
public sealed class Sequence() : Tween(0)
{
    readonly List<(float At, Tween? Tween, Action? Call)> _parts = [];
    float _lastStart,
        _shown = -1;

    /// <summary>Adds a tween at the end of the sequence.</summary>
    public Sequence Append(Tween tween) => Add(Seconds, tween);

    /// <summary>Adds a tween that starts together with the last appended one.</summary>
    public Sequence Join(Tween tween) => Insert(_lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        if (tween.Rounds < 0)
            throw new ArgumentException("A sequence cannot contain an endless tween");
        _parts.Add((at, tween, null));
        Seconds = Math.Max(Seconds, at + tween.Length);
        return this;
    }

    public Sequence Append(Action call)
    {
        _parts.Add((Seconds, null, call));
        return this;
    }

    public Sequence AppendDelay(float seconds)
    {
        Seconds += seconds;
        return this;
    }

    Sequence Add(float at, Tween tween)
    {
        _lastStart = at;
        return Insert(at, tween);
    }

    private protected override void Show(float progress)
    {
        var now = progress * Seconds;
        if (now < _shown && IsPingPong)
            Rewind(now);
        else if (now < _shown)
        {
            Play(Seconds); // Finish the previous round before starting the next.
            _shown = -1;
        }
        Play(now);
    }

    void Play(float now)
    {
        foreach (var (at, tween, call) in _parts)
        {
            if (IsOver)
                return;
            if (at > now)
                continue;
            if (call != null && at > _shown)
                call();
            else if (tween is { HasLostTarget: false } && at + tween.Length > _shown)
                tween.Seek(Math.Min(now - at, tween.Length));
        }
        _shown = now;
    }

    /// <summary>Plays the tweens backwards. Callbacks run only when playing forwards.</summary>
    void Rewind(float now)
    {
        for (var i = _parts.Count - 1; i >= 0; i--)
            if (_parts[i] is (var at, { HasLostTarget: false } tween, _) && at < _shown)
                tween.Seek(Math.Clamp(now - at, 0, tween.Length));
        _shown = now;
    }
}
