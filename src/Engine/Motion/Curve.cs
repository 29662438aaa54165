namespace Engine;

/// <summary>A key of a <see cref="Curve"/>, with its incoming and outgoing slopes.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);

/// <summary>A Hermite curve through keys, constant before the first key and after the last.</summary>
public sealed class Curve
{
    readonly CurveKey[] _keys;

    public Curve(params CurveKey[] keys)
    {
        _keys = [.. keys];
        Array.Sort(_keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    public static Curve Line(float from, float to) => new(new(0, from, 0, to - from), new(1, to, to - from, 0));

    public static Curve Smooth(float from, float to) => new(new(0, from), new(1, to));

    public IReadOnlyList<CurveKey> Keys => _keys;
    public float Length => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public float At(float time)
    {
        if (_keys.Length == 0)
            return 0;
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        var next = 1;
        while (next < _keys.Length && _keys[next].Time < time)
            next++;
        if (next == _keys.Length)
            return _keys[^1].Value;

        var (from, to) = (_keys[next - 1], _keys[next]);
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from.Value
            + (t3 - 2 * t2 + t) * span * from.OutSlope
            + (3 * t2 - 2 * t3) * to.Value
            + (t3 - t2) * span * to.InSlope;
    }
}
