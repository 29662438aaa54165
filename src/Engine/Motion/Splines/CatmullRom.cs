namespace Engine;

/// <summary>A keyframe of a spline.</summary>
public readonly record struct SplineKey<T>(T Value, float Time);

/// <summary>A Catmull-Rom spline. The caller must keep the keyframes in ascending order of time.</summary>
public abstract class CatmullRom<T>
    where T : struct
{
    readonly List<SplineKey<T>> _keys;
    bool _loops;
    float _from,
        _to;

    private protected CatmullRom(int capacity = 0) => _keys = new(capacity);

    private protected List<SplineKey<T>> Keys => _keys;

    public int Keyframes => _keys.Count;
    public float Duration => _to - _from;

    /// <summary>Returns a keyframe's time, or 0 if the keyframe does not exist.</summary>
    public float GetTime(int keyframe) => Has(keyframe) ? _keys[keyframe].Time : 0;

    /// <summary>Changes one keyframe without changing the curve's start and end times.</summary>
    public void SetKeyframe(int keyframe, T value, float time)
    {
        if (Has(keyframe))
            _keys[keyframe] = new(value, time);
    }

    public void SetPosition(int keyframe, T value) => SetKeyframe(keyframe, value, GetTime(keyframe));

    public void SetTime(int keyframe, float time)
    {
        if (Has(keyframe))
            SetKeyframe(keyframe, _keys[keyframe].Value, time);
    }

    /// <summary>Returns the keyframe at or before a time, or the last one if the time precedes all.</summary>
    public int GetIndex(float time)
    {
        var (low, high) = (0, _keys.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_keys[middle].Time <= time)
                low = middle + 1;
            else
                high = middle;
        }
        return low > 0 ? low - 1 : _keys.Count - 1;
    }

    /// <summary>
    /// Evaluates the curve. Times outside its range are clamped or, if it loops, wrapped; the last value of a loop
    /// must equal the first.
    /// </summary>
    public T Get(float time)
    {
        if (_keys.Count == 0)
            return default;
        var loops = _loops && _keys.Count > 1 && Duration > 0;
        if (!loops)
            time = Math.Clamp(time, _from, _to);
        else if (time < _from)
            time = _to - (_from - time) % Duration;
        else
            time = _from + (time - _from) % Duration;

        var at = GetIndex(time);
        return Pass(Near(at - 1, loops), Near(at, loops), Near(at + 1, loops), Near(at + 2, loops), time);
    }

    private protected void Fill(IEnumerable<SplineKey<T>> keys, bool loops)
    {
        _keys.Clear();
        _keys.AddRange(keys);
        UseKeys(loops);
    }

    private protected void UseKeys(bool loops)
    {
        _loops = loops;
        if (_keys.Count > 0)
            (_from, _to) = (_keys[0].Time, _keys[^1].Time);
    }

    /// <summary>Assigns times in proportion to the distances between values, for a constant speed.</summary>
    private protected void Fill(
        ReadOnlySpan<T> values,
        bool loops,
        float duration,
        float start,
        Func<T, T, float> distance
    )
    {
        if (duration <= 0)
            throw new ArgumentException("duration must be greater than zero", nameof(duration));
        var kept = DropRepeats(values, distance);
        var keys = new List<SplineKey<T>>(kept.Length);
        var length = 0f;
        for (var i = 0; i < kept.Length; i++)
        {
            length += i == 0 ? 0 : distance(kept[i - 1], kept[i]);
            keys.Add(new(kept[i], length));
        }
        Fill(keys.Select(key => key with { Time = start + (length > 0 ? key.Time / length * duration : 0) }), loops);
    }

    private protected static T[] DropRepeats(ReadOnlySpan<T> values, Func<T, T, float> distance)
    {
        var kept = new List<T>(values.Length);
        for (var i = 0; i < values.Length; i++)
            if (i == 0 || distance(values[i - 1], values[i]) != 0)
                kept.Add(values[i]);
        return [.. kept];
    }

    private protected void Clear() => _keys.Clear();

    private protected abstract T Mix(T from, T to, float fraction);

    /// <summary>Interpolates between the two keyframes that enclose the time.</summary>
    private protected virtual T MixNearest(T from, T to, float fraction) => Mix(from, to, fraction);

    /// <summary>Returns the representation of a value that interpolates best with another.</summary>
    private protected virtual T Align(T value, T with) => value;

    /// <summary>Blends the four surrounding keyframes in three levels, weighted by their times.</summary>
    private protected virtual T Pass(
        in SplineKey<T> a,
        in SplineKey<T> b,
        in SplineKey<T> c,
        in SplineKey<T> d,
        float time
    )
    {
        var next = Align(c.Value, b.Value);
        var ab = Mix(Align(a.Value, b.Value), b.Value, Fraction(time, a.Time, b.Time));
        var bc = MixNearest(b.Value, next, Fraction(time, b.Time, c.Time));
        var cd = Mix(next, Align(d.Value, b.Value), Fraction(time, c.Time, d.Time));
        var before = Mix(ab, bc, Fraction(time, a.Time, c.Time));
        var after = Mix(bc, cd, Fraction(time, b.Time, d.Time));
        return Mix(before, after, Fraction(time, b.Time, c.Time));
    }

    private protected static float Fraction(float time, float from, float to) =>
        from == to ? 1 : (time - from) / (to - from);

    bool Has(int keyframe) => keyframe >= 0 && keyframe < _keys.Count;

    /// <summary>Returns a keyframe by an index that may lie beyond either end.</summary>
    SplineKey<T> Near(int keyframe, bool loops)
    {
        var last = _keys.Count - 1;
        if (!loops)
            return _keys[Math.Clamp(keyframe, 0, last)];
        if (keyframe < 0)
            return Shift(_keys[keyframe + last], -Duration);
        return keyframe > last ? Shift(_keys[(keyframe - last) % last], Duration) : _keys[keyframe];
    }

    static SplineKey<T> Shift(SplineKey<T> key, float by) => key with { Time = key.Time + by };
}
