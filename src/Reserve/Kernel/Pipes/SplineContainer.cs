namespace Kernel.Pipes;

/// <summary>A track: splines in the local space of a scene object, followed one after another.</summary>
public sealed class SplineContainer : Component
{
    readonly List<Spline> _splines = [];

    /// <summary>Raised when the knots of one of its splines change.</summary>
    public event Action<Spline>? Changed;

    public IReadOnlyList<Spline> Splines => _splines;

    public float Length
    {
        get
        {
            var length = 0f;
            foreach (var spline in _splines)
                length += spline.Length;
            return length;
        }
    }

    public void Add(Spline spline)
    {
        _splines.Add(spline);
        spline.Changed += OnChanged;
    }

    public void RemoveAt(int index)
    {
        _splines[index].Changed -= OnChanged;
        _splines.RemoveAt(index);
    }

    /// <summary>Returns the world position at a fraction of one spline's length.</summary>
    public Vector3 EvaluatePosition(int index, float progress) =>
        new Pose(_splines[index].EvaluatePosition(progress), Quaternion.Identity, Vector3.One)
            .Under(Object.WorldPose())
            .Position;

    /// <summary>Finds the spline on which a distance from the start falls, and the fraction of that spline.</summary>
    public (int Index, float Progress) Locate(float distance)
    {
        for (var i = 0; i < _splines.Count; i++)
        {
            var length = _splines[i].Length;
            if (distance < length && length > 0)
                return (i, distance / length);
            distance -= length;
        }
        return (_splines.Count - 1, 1);
    }

    void OnChanged(Spline spline) => Changed?.Invoke(spline);
}

public static class SplineExtension
{
    /// <summary>Replaces the spline's knots by those of the data.</summary>
    public static void AddBezierNodes(this Spline spline, SplineData data)
    {
        spline.Clear();
        foreach (var knot in data.Knots)
            spline.Add(knot.Position, knot.TangentMode);
    }

    /// <summary>Returns the world position at a fraction of the whole track.</summary>
    public static Vector3 EvaluateFullLengthPosition(this SplineContainer container, float progress)
    {
        var (index, local) = container.Locate(container.Length * progress);
        return container.EvaluatePosition(index, local);
    }
}
