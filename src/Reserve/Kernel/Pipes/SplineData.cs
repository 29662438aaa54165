using Newtonsoft.Json;

namespace Kernel.Pipes;

/// <summary>How a spline passes through a knot.</summary>
public enum TangentMode
{
    /// <summary>With a corner.</summary>
    Linear = 0,

    /// <summary>Parallel to the line between the neighboring knots.</summary>
    Smooth = 1,
}

public sealed record BezierNode(Vector3 Position);

public sealed class BezierKnotData(BezierNode knot, TangentMode tangentMode)
{
    public BezierNode Knot { get; private set; } = knot;
    public TangentMode TangentMode => tangentMode;

    [JsonIgnore]
    public Vector3 Position => Knot.Position;

    public void UpdateKnot(Vector3 point) => Knot = new(point);

    public void MoveByVector(Vector3 vector) => UpdateKnot(Position + vector);
}

/// <summary>The stored form of one spline of a track.</summary>
public sealed class SplineData
{
    [JsonProperty]
    public bool Tunnel { get; private set; }

    [JsonProperty]
    public IReadOnlyList<BezierKnotData> Knots { get; private set; } = [];

    public void SetTunnel(bool tunnel) => Tunnel = tunnel;

    public void UpdateKnots(IReadOnlyList<BezierKnotData> knots) => Knots = knots;
}
