namespace Kernel.Pipes;

/// <summary>A chain of cubic Bezier curves through its knots, evaluated by distance along the curve.</summary>
public sealed class Spline
{
    const int SamplesPerCurve = 32;

    readonly List<(Vector3 Position, TangentMode Mode)> _knots = [];

    /// <summary>The distance from the start to each sample. Empty until it is needed.</summary>
    readonly List<float> _distances = [];

    public event Action<Spline>? Changed;

    public int Count => _knots.Count;
    public float Length => Distances[^1];

    List<float> Distances
    {
        get
        {
            if (_distances.Count == 0)
                Measure();
            return _distances;
        }
    }

    public void Add(Vector3 position, TangentMode mode)
    {
        _knots.Add((position, mode));
        OnChanged();
    }

    public void Clear()
    {
        _knots.Clear();
        OnChanged();
    }

    /// <param name="progress">A fraction of the length, clamped to the range from 0 to 1.</param>
    public Vector3 EvaluatePosition(float progress)
    {
        if (Count < 2)
            return Count == 0 ? Vector3.Zero : _knots[0].Position;
        var distance = Math.Clamp(progress, 0, 1) * Length;
        var found = Distances.BinarySearch(distance);
        if (found >= 0)
            return AtSample(found);
        var before = ~found - 1;
        return AtSample(before + (distance - _distances[before]) / (_distances[before + 1] - _distances[before]));
    }

    void Measure()
    {
        _distances.Add(0);
        for (var i = 1; i <= (Count - 1) * SamplesPerCurve; i++)
            _distances.Add(_distances[^1] + Vector3.Distance(AtSample(i - 1), AtSample(i)));
    }

    Vector3 AtSample(float sample)
    {
        var curve = Math.Min((int)(sample / SamplesPerCurve), Count - 2);
        var t = sample / SamplesPerCurve - curve;
        var u = 1 - t;
        return u * u * u * _knots[curve].Position
            + 3 * u * u * t * ControlPoint(curve, curve + 1)
            + 3 * u * t * t * ControlPoint(curve + 1, curve)
            + t * t * t * _knots[curve + 1].Position;
    }

    Vector3 ControlPoint(int knot, int towards)
    {
        var (position, mode) = _knots[knot];
        var next = _knots[towards].Position;
        var opposite = 2 * knot - towards;
        return mode == TangentMode.Smooth && opposite >= 0 && opposite < Count
            ? position + (next - _knots[opposite].Position) / 6
            : position + (next - position) / 3;
    }

    void OnChanged()
    {
        _distances.Clear();
        Changed?.Invoke(this);
    }
}
